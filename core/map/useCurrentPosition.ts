import { useQuery, type Query } from '@tanstack/react-query';
import { useIsFocused } from 'expo-router/react-navigation';

import { calculateLineDistance } from '~/core/device/coordinate';
import type { PositionOptions } from '~/core/device/position';
import { onReturn } from '~/core/device/returns';
import { queryClient } from '~/core/query/queryClient';
import { delay, noop } from '~/core/tools/basics';

import { getCurrentPosition } from './getCurrentPosition';
import { CURRENT_POSITION, queryCurrentPosition } from './queries';

type Position = Awaited<ReturnType<typeof getCurrentPosition>>;

const A_MINUTE = 60_000;
/** In metres: within that a position wavers, and nothing is to be drawn or asked anew. */
const NEAR = 30;

const isNear = (known: unknown, found: unknown) =>
  known !== undefined && calculateLineDistance((known as Position).coords, (found as Position).coords) < NEAR;

/** Where the phone is, for a screen that stores it. It is asked for only while that screen is in front, and `isStored`. */
export function useCurrentPosition(isStored: boolean, options?: PositionOptions) {
  const isInFront = useIsFocused();
  return useQuery({
    ...queryCurrentPosition(options),
    enabled: isStored && isInFront,
    // People carry it on meanwhile. Asked at the write alone, it would keep them waiting there: indoors satellites answer late.
    refetchInterval: A_MINUTE,
    structuralSharing: (known, found) => (isNear(known, found) ? known : found),
  });
}

// Whoever comes back after a pause is likely to be somewhere else, and until that is known he is nowhere.
onReturn(() => void queryClient.resetQueries({ queryKey: CURRENT_POSITION }));

/** In milliseconds. Satellites may take far longer, and indoors they never answer. */
const PATIENCE = 3000;

/**
 * For a write that carries a place: the position that the screen in front still waits for, as after a pause, and a rough one where that
 * takes its time. Nothing where it is known.
 */
export async function findAwaitedPosition() {
  const isAwaited = ({ state }: Query) => state.data === undefined;
  const query = queryClient
    .getQueryCache()
    .find<Position>({ queryKey: CURRENT_POSITION, exact: false, type: 'active', predicate: isAwaited });
  if (!query?.promise) return undefined;
  const roughly = delay(PATIENCE).then(() => getCurrentPosition({ timeout: PATIENCE }));
  return Promise.race([query.promise, roughly]).catch(noop);
}
