import dayjs from 'dayjs';
import { useEffect, useState } from 'react';
import { Text, type TextProps } from 'react-native';

import { useReturn } from '~/core/device/returns';

/** The time of day, to the minute. */
export function CheckInTime(props: TextProps) {
  const [now, setNow] = useState(() => dayjs());
  useEffect(() => {
    const timer = setTimeout(() => setNow(dayjs()), 60_001 - now.second() * 1000 - now.millisecond());
    return () => clearTimeout(timer);
  }, [now]);
  // A phone's timers sleep with it.
  useReturn(() => setNow(dayjs()));
  return <Text {...props}>{now.format('HH:mm')}</Text>;
}
