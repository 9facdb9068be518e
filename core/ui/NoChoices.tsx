import { useMemo } from 'react';

import { cn } from './cn';
import { Fallback, FallbackResponse, type FallbackResponseProps } from './Fallback';

/** What loads the choices of a sheet or a filter. */
export interface ChoiceQuery {
  isPending: boolean;
  error: unknown;
  refetch: () => unknown;
}

/**
 * The state of a query, for choices that are drawn only when they are opened. It has to be read before: a query tells
 * of a failure only those who have read its error.
 */
export function useChoiceQuery(query?: ChoiceQuery): ChoiceQuery | undefined {
  const { isPending = false, error, refetch } = query ?? {};
  return useMemo(() => refetch && { isPending, error, refetch }, [isPending, error, refetch]);
}

interface NoChoicesProps extends Pick<FallbackResponseProps, 'icon' | 'className'> {
  /** From `useChoiceQuery`. */
  query?: ChoiceQuery;
  emptyText?: string;
}

/** Stands where there is nothing to choose from: the wait, the failure, or that there is nothing. */
export const NoChoices = ({ query, emptyText, icon, className }: NoChoicesProps) => (
  <Fallback className={cn('min-h-64', className)}>
    <FallbackResponse
      isPending={query?.isPending}
      error={query?.error}
      description={emptyText}
      icon={icon}
      onRetry={query && (() => void query.refetch())}
    />
  </Fallback>
);
