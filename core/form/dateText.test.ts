/** @jest-environment node */
import dayjs from 'dayjs';

import { readDate } from './dateText';

const TO_THE_SECOND = 'YYYY-MM-DD HH:mm:ss';

test.each([
  ['2026-12-27 10:30:00', '2026-12-27 10:30:00'],
  ['2026-12-27', '2026-12-27 00:00:00'],
  ['2026-12-27T10:30:00', '2026-12-27 10:30:00'],
  [dayjs('2026-12-27 10:30:00').toISOString(), '2026-12-27 10:30:00'],
  ['2026-12-27T10:30:00+14:00', dayjs('2026-12-26T20:30:00Z').format(TO_THE_SECOND)],
  ['202612271030', '2026-12-27 10:30:00'],
  [String(dayjs('2026-12-27 10:30:00').valueOf()), '2026-12-27 10:30:00'],
  [dayjs('2026-12-27 10:30:00').valueOf(), '2026-12-27 10:30:00'],
  [dayjs('1999-12-27 10:30:00').valueOf(), '1999-12-27 10:30:00'],
  ['待定', undefined],
  [null, undefined],
])('%s is read as %s', (written, read) => {
  expect(readDate(written, TO_THE_SECOND)?.format(TO_THE_SECOND)).toBe(read);
});
