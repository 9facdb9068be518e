export { ElectricBillAnalysisScreen as default } from '~/services/energy-state/composition/ElectricBillAnalysisScreen';
