import type { Dayjs } from 'dayjs';

import { periodText, type Period } from '~/core/period/period';

/** How the pickers and the energy services call a day, a month and a year. */
export const commonDateTypeConfig = {
  commonDateTypes: { day: 'date', month: 'month', year: 'year' },
  commonDateTypeServers: { day: 'day', month: 'month', year: 'year' },
  getFormattedDate: (start: Dayjs, type: string) => periodText({ kind: type === 'year' || type === 'month' ? type : 'day', start }),
} as const;

/** A period as the analyses send it. */
export const daytypeAndTime = (period: Period) => ({
  daytype: commonDateTypeConfig.commonDateTypeServers[period.kind],
  time: periodText(period),
});
