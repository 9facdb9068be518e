export { ElectricalLoadAnalysis as default } from '~/services/energy-state/load/ElectricalLoadAnalysis';
