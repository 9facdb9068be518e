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
    const tick = () =>
      setTimes(times => {
        const now = Date.now();
        // The phone's clock may be set back: what has passed stays so.
        return { started: times.started + Math.min(0, now - times.ticked), ticked: now };
      });
    const timer = setTimeout(tick, Math.min(interval, ticked + interval - Date.now()));
    return () => clearTimeout(timer);
  }, [ticked, interval, remaining]);

  const restart = useCallback(() => setTimes(begin), []);
  return [remaining, restart] as const;
}
