export { EnergyEfficiency as default } from '~/services/electricity-selling/EnergyEfficiency';
