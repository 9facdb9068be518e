import { stackLayout } from '~/core/navigation/layouts';

const PVFlawTaskLayout = stackLayout({
  index: '详情',
  handle: '处理',
  verify: '验收',
});

export default PVFlawTaskLayout;
