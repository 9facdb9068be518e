export { LoadChartScreen as default } from '~/services/energy-state/load/LoadChartScreen';
