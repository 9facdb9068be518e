import { stackLayout } from '~/core/navigation/layouts';

const CleanTaskLayout = stackLayout({
  index: '工单详情',
  handle: '工单处理',
  verify: '工单确认',
});

export default CleanTaskLayout;
