import { skipToken, type SkipToken } from '@tanstack/react-query';
import { useState } from 'react';

import { useCatchUps } from '~/core/device/returns';
import type { Source } from '~/core/query/useRequest';

import { useAnalysis, type AnalysisSettings } from './useAnalysis';

interface HeldSettings<Result> extends Omit<AnalysisSettings, 'keepsResult'> {
  /** What is not worth holding is asked for again. */
  isWorthHolding?: (result: Result) => boolean;
}

/**
 * For inputs between which a user goes to and fro: the result of each is held, and asked for again only once its user was away. Gives what
 * is held for these, and the load.
 */
export function useHeldAnalysis<Args, Result>(
  source: Source<Args, Result>,
  args: NoInfer<Args> | SkipToken,
  { isWorthHolding = () => true, ...settings }: HeldSettings<NoInfer<Result>> = {},
) {
  const pauses = useCatchUps();
  const [held, setHeld] = useState<ReadonlyMap<string, { result: Result; pauses: number }>>(new Map());
  const key = args === skipToken ? '' : JSON.stringify(args);
  const known = held.get(key);
  const isNew = known?.pauses === pauses;
  const load = useAnalysis(source, isNew ? skipToken : args, isNew ? {} : settings);
  if (load.data !== undefined && isWorthHolding(load.data)) setHeld(new Map(held).set(key, { result: load.data, pauses }));
  return [known?.result, load] as const;
}
