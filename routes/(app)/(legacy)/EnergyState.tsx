export { EnergyStateScreen as default } from '~/services/energy-state/overview/EnergyStateScreen';
