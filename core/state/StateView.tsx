import { useEffect, type ComponentType, type ReactNode } from 'react';

/** What a query, or anything like one, tells of its load. */
export interface Load<T> {
  data?: T | null;
  error?: unknown;
  isFetching?: boolean;
  refetch?: () => unknown;
}

export interface PlaceholderProps {
  pending: boolean;
  error?: unknown;
  text: string;
  onRetry?: () => void;
}

export interface StateViewProps<T> {
  load: Load<T>;
  /** By default an empty list is empty. */
  isEmpty?: (data: T) => boolean;
  emptyText?: string;
  children: (data: T) => ReactNode;
}

const isEmptyList = (data: unknown) => Array.isArray(data) && data.length === 0;

/**
 * Makes the view that shows a load's data as soon as there is any, and until then `Placeholder`: waiting, failed or empty.
 * Data that is on show stays when a later load fails; `notify` then tells the user.
 */
export const createStateView = (Placeholder: ComponentType<PlaceholderProps>, notify: (error: unknown) => void) =>
  function StateView<T>({ load, isEmpty = isEmptyList, emptyText = '没有数据', children }: StateViewProps<T>) {
    const { data, error, isFetching = false, refetch } = load;
    const hasContent = data != null && !isEmpty(data);
    useEffect(() => {
      if (hasContent && error) notify(error);
    }, [hasContent, error]);

    if (hasContent) return children(data);
    return <Placeholder pending={isFetching} error={error} text={emptyText} onRetry={refetch && (() => void refetch())} />;
  };
