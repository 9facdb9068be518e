import dayjs from 'dayjs';

import { BUSINESS, legacy } from '../legacy';
import { list, micro } from '../micro';
import { soap } from '../soap';
import { measureTags, readingOf } from '../world/readings';

type Id = string | number;

const current = (DEV_ID: Id, MEASURETAG: string) => {
  const VALUE = readingOf(Number(DEV_ID), MEASURETAG);
  return VALUE === undefined ? [] : [{ DEV_ID, MEASURETAG, T: dayjs().format('YYYY-MM-DD HH:mm:ss'), VALUE }];
};

const STEP = 5 * 60_000;
const LONGEST = 31 * 24 * 60 * 60_000;

/** A value every five minutes, none from the future. */
function history(deviceId: number, tag: string, start: number, end: number): [time: number, value: number][] {
  const until = Math.min(end, Date.now(), start + LONGEST);
  const times = Array.from({ length: Math.max(0, Math.ceil((until - start) / STEP)) }, (_, at) => start + at * STEP);
  return times.flatMap(time => {
    const value = readingOf(deviceId, tag, time);
    return value === undefined ? [] : [[time, value]];
  });
}

const kindOf = (tag: string) => {
  if (tag === 'GEN_STATE') return 'UnibitMeasurement';
  return /Wh$|VArh$/.test(tag) ? 'Cumulant' : 'Analog';
};

export default () => {
  soap.on('batchQueryMeasureJSON', ({ text }) => {
    try {
      const { DEVIDLIST } = JSON.parse(text('devJsonStr')) as { DEVIDLIST: { DEVID: Id; MEASURETAG: string }[] };
      const content = DEVIDLIST.flatMap(({ DEVID, MEASURETAG }) => current(DEVID, MEASURETAG));
      return JSON.stringify({ errorCode: 0, errorReason: '', content });
    } catch {
      return JSON.stringify({ errorCode: 1, errorReason: '参数错误' });
    }
  });

  micro.post('spm-common-microservice-business/measure/current/list', ({ args }) =>
    list((Object.values(args) as { key: Id; value: string }[]).flatMap(({ key, value }) => current(key, value))),
  );

  legacy.on(BUSINESS, 'Resource_Handler', 'getMeasureConfig', () =>
    measureTags.map(measureTag => ({ measureTag, name: measureTag, className: kindOf(measureTag) })),
  );
  legacy.on(BUSINESS, 'Resource_Handler', 'getMeasureHistory', ({ number, text }) =>
    history(number('devId'), text('measureTag'), dayjs().startOf('day').valueOf(), Date.now()).map(([time, value]) => ({
      time: dayjs(time).format('HH:mm'),
      value,
    })),
  );
  legacy.on('measure_data', '', '', ({ number, text }) => history(number('devId'), text('tag'), number('start'), number('end')));
};
