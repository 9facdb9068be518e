import { skipToken, useQuery, type QueryKey } from '@tanstack/react-query';

export interface Heartbeat {
  key: QueryKey;
  beat: (signal: AbortSignal) => Promise<unknown>;
  /** Of one beat, a few seconds apart. */
  attempts?: number;
}

const PAUSE = 50_000;
const BETWEEN_ATTEMPTS = 3000;

/** Keeps a stream alive while its player is shown: at once, and after each pause. Nobody is told of a failure. */
export function useHeartbeat(heartbeat: Heartbeat | undefined) {
  useQuery({
    queryKey: heartbeat?.key ?? ['camera', 'heartbeat'],
    queryFn: heartbeat ? ({ signal }) => heartbeat.beat(signal).then(() => null) : skipToken,
    refetchInterval: PAUSE,
    refetchIntervalInBackground: true,
    retry: (heartbeat?.attempts ?? 1) - 1,
    retryDelay: BETWEEN_ATTEMPTS,
    gcTime: 0,
    notifyOnChangeProps: [],
  });
}
