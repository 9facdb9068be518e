/*
 * Lays out five analysis pages as top tabs, with Total as the initial route.
 */
import { topTabsLayout } from '~/core/navigation/layouts';

export const unstable_settings = { initialRouteName: 'Total' };

const AnalysisLayout = topTabsLayout({
  Total: '总体',
  Comparison: '同环比',
  Waste: '损耗',
  Balance: '平衡',
  ElectricCharge: '电费',
});

export default AnalysisLayout;
