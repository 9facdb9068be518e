import { useCallback, useEffect, useState } from 'react';

const begin = () => {
  const now = Date.now();
  return { started: now, ticked: now };
};

/** The milliseconds that are left, as of the last tick, and a function that starts over. */
export function useCountdown(duration: number, interval = 1000) {
  const [{ started, ticked }, setTimes] = useState(begin);
  const remaining = Math.max(0, duration - (ticked - started));

  useEffect(() => {
    if (remaining === 0) return;
    const tick = () => setTimes(times => ({ ...times, ticked: Date.now() }));
    const timer = setTimeout(tick, ticked + interval - Date.now());
    return () => clearTimeout(timer);
  }, [ticked, interval, remaining]);

  const restart = useCallback(() => setTimes(begin), []);
  return [remaining, restart] as const;
}
