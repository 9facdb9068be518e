import { skipToken, useQuery, type SkipToken } from '@tanstack/react-query';
import { useEffect, useEffectEvent, useState } from 'react';

import { isErrorNotified } from '~/core/errors/errorWording';
import { loadFrom, REQUEST, requestKeyOf, type Source } from '~/core/query/useRequest';
import type { Prerequisite } from '~/core/state/Prerequisite';

export interface AnalysisSettings {
  /** The lists behind the inputs. While one loads or has failed nothing is asked, and the analysis says so in its place. */
  waitsFor?: readonly Prerequisite[];
  /** The result of the former inputs stays until the next one is there, also after a failure. */
  keepsResult?: boolean;
  /** Once for each failed load: `notifyError`, or a toast of the screen's own. */
  onError?: (error: unknown) => void;
}

export interface Analysis<Result> extends Required<Prerequisite> {
  /** While `failed`, at most that of former inputs. */
  data?: Result;
  /** Why the result could not be refreshed, and is the one from before. */
  error?: unknown;
}

/** For a result that comes in another way. It stands in a record, since the cache takes no absent one. */
export const keyOfAnalysis = <Args>(source: Source<Args, unknown>, args: NoInfer<Args>) => [...requestKeyOf(source), args, 'analysis'];

/**
 * Inputs → load → result. Other arguments cancel the running load and start one; so does leaving. With `skipToken` for
 * its arguments it asks nothing. Screens that ask the same at the same time share one request.
 * `retry` also refreshes a result, which stays if that fails.
 */
export function useAnalysis<Args, Result>(
  source: Source<Args, Result>,
  given: NoInfer<Args> | SkipToken,
  { waitsFor = [], keepsResult, onError }: AnalysisSettings = {},
): Analysis<Result> {
  const blockers = waitsFor.filter(one => one.failed);
  const isWaiting = waitsFor.some(one => one.loading);
  const args = isWaiting || blockers.length ? skipToken : given;
  const query = useQuery({
    queryKey: args === skipToken ? [REQUEST] : keyOfAnalysis(source, args),
    queryFn: args === skipToken ? skipToken : async ({ signal }) => ({ result: await loadFrom(source, args, signal) }),
    gcTime: 0,
  });
  const { data: current, error, isFetching, errorUpdatedAt } = query;

  const hasFailed = query.isError && !isFetching;
  const report = useEffectEvent(() => onError?.(error));
  useEffect(() => {
    if (hasFailed && !isErrorNotified(error)) report();
  }, [hasFailed, error, errorUpdatedAt]);

  const endedAt = Math.max(query.dataUpdatedAt, errorUpdatedAt);
  const [askedAfter, setAskedAfter] = useState<number>();
  // What is read anew under a result, without anybody's asking, keeps nobody waiting.
  const loading = isWaiting || (isFetching && (!current || !query.isFetchedAfterMount || askedAfter === endedAt));
  const failed = !loading && (blockers.length > 0 || (hasFailed && !current));
  const [former, setFormer] = useState(current);
  const shown = current ?? (keepsResult && (loading || failed) ? former : undefined);
  if (keepsResult && shown !== former) setFormer(shown);

  const retry = () => {
    if (blockers.length) blockers.forEach(one => one.retry?.());
    else if (!loading && args !== skipToken) {
      setAskedAfter(endedAt);
      void query.refetch();
    }
  };
  return { data: shown?.result, error: hasFailed && current ? error : undefined, loading, failed, retry };
}
