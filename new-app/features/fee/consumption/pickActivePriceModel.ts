import dayjs, { type Dayjs } from 'dayjs';

import type { PriceModelEntity } from './endpoints';

const isInForce = ({ beginTime2endTime }: PriceModelEntity, day: Dayjs) =>
  (beginTime2endTime ?? '').split('、').some(period => {
    const [begin, end, ...more] = period.split('~').map(date => dayjs(date.trim()));
    return begin?.isValid() && end?.isValid() && !more.length && !day.isBefore(begin, 'day') && !day.isAfter(end, 'day');
  });

/** Of the models with several prices, the one in force on the month's last day, else the first. Without such, the last of all. */
export function pickActivePriceModel(models: readonly PriceModelEntity[], month: Date) {
  const timed = models.filter(({ timeList }) => (timeList?.length ?? 0) > 1);
  return timed.find(model => isInForce(model, dayjs(month).endOf('month'))) ?? timed[0] ?? models.at(-1);
}
