export { SmartElectric as default } from '~/services/smart-electric/SmartElectric';
