import { useEffect, useState } from 'react';
import { Text, type TextProps } from 'react-native';

type Wording = (time: number, now: number, elapsed: number) => string;

const MINUTE = 60_000;
const HOUR = 60 * MINUTE;

const defaultWording: Wording = (_time, _now, elapsed) => {
  if (elapsed < MINUTE) return '刚刚';
  return elapsed < HOUR ? `${Math.floor(elapsed / MINUTE)}分钟前` : `${Number((elapsed / HOUR).toFixed(1))}小时前`;
};

/** How long ago something happened, kept up to date. */
export function SoFar({ time, wording = defaultWording, ...props }: TextProps & { time?: number | Date; wording?: Wording }) {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000);
    return () => clearInterval(timer);
  }, []);
  const since = Number(time);
  return <Text {...props}>{Number.isInteger(since) ? wording(since, now, now - since) : 'err'}</Text>;
}
