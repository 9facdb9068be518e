// For tests of what stays open overnight: the shell then draws all screens anew.
import { useEffect, useReducer } from 'react';

import { stackLayout } from '~/core/navigation/layouts';

import { settle } from './draw';

const Stack = stackLayout({});
const redraw = jest.fn();

export function DailyStack() {
  const [day, begin] = useReducer((last: number) => last + 1, 0);
  useEffect(() => void redraw.mockImplementation(begin), []);
  return <Stack key={day} />;
}

export const beginDay = () => settle(redraw);
