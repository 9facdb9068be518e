export { WiringScreen as default } from '~/services/wiring/WiringScreen';
