import dayjs from 'dayjs';

import { fillDefaults } from '~/core/workflow/defaults';

import { draftFill } from './draft';

const opened = dayjs('2026-01-05 17:00');
const [start, end] = ['2026-01-05 17:00:00', '2026-01-05 17:15:00'];

test.each([
  ['set neither', {}, [start, end]],
  ['set the end', { jhgz_jssj: '2026-01-05 17:40:00' }, [start, '2026-01-05 17:40:00']],
  ['set the start', { jhgz_kssj: '2026-01-06 08:00:00' }, ['2026-01-06 08:00:00', '2026-01-06 08:15:00']],
])('planned work does not end before it begins for whoever has %s and was away for hours', (_, set, expected) => {
  const sources = { opened, now: opened.add(2, 'hour'), extras: undefined };
  const { jhgz_kssj, jhgz_jssj } = fillDefaults(draftFill, [], set as Record<keyof typeof draftFill, unknown>, sources);
  expect([jhgz_kssj, jhgz_jssj]).toEqual(expected);
});
