import { stackLayout } from '~/core/navigation/layouts';

const PVPatrolTaskLayout = stackLayout({
  index: '工单详情',
  patrol: '处理1/2',
  handle: '处理2/2',
  verify: '工单确认',
});

export default PVPatrolTaskLayout;
