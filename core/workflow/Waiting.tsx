import { Empty } from '~/core/kit/Empty';

import type { WorkflowKind } from './WorkflowKind';

interface WaitingProps {
  looks: WorkflowKind<unknown>['waiting'];
  loadingText?: string;
  failureText?: string;
  isLoading: boolean;
  error: unknown;
  retry: () => void;
}

/** Stands in for a record that has not been loaded. */
export function Waiting({ looks = 'tap', loadingText = '加载中...', failureText = '加载失败', isLoading, error, retry }: WaitingProps) {
  if (looks === 'error') return <Empty loading={isLoading} error={error} text="数据未加载" onRetry={retry} />;
  if (looks === 'list') return <Empty loading={isLoading} text="加载失败，请返回列表刷新重试" />;
  if (looks === 'quiet' && !isLoading) return error ? <Empty text="加载失败" onRetry={retry} /> : <Empty text="无数据" />;
  if (looks === 'toast') return <Empty title={isLoading ? loadingText : failureText} loading={isLoading} onRetry={retry} />;
  return isLoading ? <Empty text={loadingText} /> : <Empty title="数据未加载" text="点击重试" role="button" onPress={retry} />;
}
