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

/** Reads the date that a form or a server wrote; some are longer or shorter than the format. */
export const readDate = (text: unknown, formatter: string) =>
  text ? [dayjs(String(text), formatter), dayjs(String(text))].find(date => date.isValid()) : undefined;
