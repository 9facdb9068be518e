import dayjs from 'dayjs';
import customParseFormat from 'dayjs/plugin/customParseFormat';

import type { PickDateType } from '~/core/date/dateParts';

dayjs.extend(customParseFormat);

const formats: Partial<Record<PickDateType, [plain: string, withSeconds: string]>> = {
  year: ['YYYY', 'YYYY'],
  month: ['YYYY-MM', 'YYYY-MM'],
  datetime: ['YYYY-MM-DD HH:mm', 'YYYY-MM-DD HH:mm:ss'],
  time: ['HH:mm', 'HH:mm:ss'],
};

/** How a date or time of a kind is written. */
export const getFormatter = (type?: PickDateType, withSeconds = false) => (type && formats[type]?.[withSeconds ? 1 : 0]) ?? 'YYYY-MM-DD';

/** Twelve digits that begin with a year are a date that was written without its signs. */
const MILLISECONDS = /^(\d{13}|(?!19|20)\d{12})$/;

/** Its digits are those of another zone. */
const IN_A_ZONE = /T.*(Z|[+-]\d\d:?\d\d)$/i;

/** Reads the date that a form or a server wrote; some are longer or shorter than the format, or a time in milliseconds. */
export function readDate(written: unknown, formatter: string) {
  if (!written) return undefined;
  const text = String(written);
  if (MILLISECONDS.test(text)) return dayjs(Number(text));
  const readings = IN_A_ZONE.test(text) ? [dayjs(text)] : [dayjs(text, formatter), dayjs(text)];
  return readings.find(date => date.isValid());
}
