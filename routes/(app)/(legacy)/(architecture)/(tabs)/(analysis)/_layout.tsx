/*
 * Lays out six analysis pages as top tabs, handing over the shared scrolling options along with
 * the titles.
 */
import { scrollingTabs, topTabsLayout } from '~/core/navigation/layouts';

const MonitorLayout = topTabsLayout(
  {
    'Architecture.Balance': '平衡',
    'Architecture.Building': '分户',
    'Architecture.System': '分项',
    'Architecture.Comparison': '同环比',
    'Architecture.Cost': '成本',
    'Architecture.Target': '指标',
  },
  scrollingTabs,
);

export default MonitorLayout;
