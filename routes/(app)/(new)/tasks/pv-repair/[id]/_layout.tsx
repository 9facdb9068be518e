/*
 * Stacks the screens of one repair task, each with its fixed title.
 */
import { stackLayout } from '~/core/navigation/layouts';

const RepairTaskLayout = stackLayout({
  index: '工单详情',
  handle: '故障抢修',
  archive: '验收',
});

export default RepairTaskLayout;
