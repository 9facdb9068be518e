import { Empty } from '~/core/kit/Empty';
import type { InitializeState } from '~/core/store/Initialize';

interface EmptyListProps extends Pick<InitializeState, 'status'> {
  /** Stands in place of the spinner. */
  loadingText?: string;
  onRetry: () => void;
}

export function EmptyList({ status, loadingText, onRetry }: EmptyListProps) {
  if (status === 'fail') return <Empty text="加载失败" onRetry={onRetry} />;
  return status === 'success' ? <Empty text="无数据" /> : <Empty loading={!loadingText} text={loadingText} />;
}
