/*
 * Lays out three department pages as top tabs, keyed by route name.
 */
import { topTabsLayout } from '~/core/navigation/layouts';

const MonitorLayout = topTabsLayout({
  'Architecture.DepartmentMain': '概况',
  'Architecture.DepartmentRanking': '排名',
  'Architecture.DepartmentCheck': '考核',
});

export default MonitorLayout;
