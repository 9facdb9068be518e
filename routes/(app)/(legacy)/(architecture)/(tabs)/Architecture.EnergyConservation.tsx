export { EnergyConservation as default } from '~/services/architecture/conservation/EnergyConservation';
