export { ElectricSegmentAnalysisScreen as default } from '~/services/energy-state/composition/ElectricSegmentAnalysisScreen';
