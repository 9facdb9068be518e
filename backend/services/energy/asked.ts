import { round } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { timeOf } from '../../world/clock';
import { energyKinds, POWER, type EnergyKind } from '../../world/energyKinds';
import { thingUnder, unitOfOrg, type EnergyUnit, type Thing } from '../../world/energyUnits';
import { finer, periodAt, periodBetween, type Period } from '../../world/periods';

// What a request names, read from the argument of that name. Each refuses what is not there, or not the user's.

export const askedThing = ({ user, text }: Call, name: string): Thing =>
  thingUnder(user.orgNo, text(name)) ?? refuse('用能对象不存在或无权查看');

export function askedUnit({ user, text }: Call, name: string): EnergyUnit {
  const thing = thingUnder(user.orgNo, text(name));
  const unit = thing && unitOfOrg(thing.orgNo);
  return unit && unit === thing ? unit : refuse('用能单位不存在或无权查看');
}

export function askedMachine(call: Call, name: string): Thing {
  const thing = askedThing(call, name);
  return unitOfOrg(thing.orgNo)?.machines.includes(thing) ? thing : refuse('所选对象不是设备');
}

/** Those of a unit. A user who has no unit names none, and has none. */
export const askedMachines = (call: Call, name: string) => (call.args[name] === undefined ? [] : askedUnit(call, name).machines);

/** By its id, or the code "power". */
export function askedKind({ args }: Call, name: string, otherwise = POWER): EnergyKind {
  const id = String(args[name] ?? '') || otherwise.id;
  return id === 'power' ? POWER : (energyKinds.find(kind => kind.id === id) ?? refuse('没有这种能源类型'));
}

/** The start of "2026", "2026-03", "202603" or "2026-03-01". */
export function askedTime({ text }: Call, name: string): number {
  const [, year, month = '01', day = '01'] = /^([12]\d{3})(?:-?(\d\d)(?:-(\d\d))?)?$/.exec(text(name)) ?? [];
  return year ? timeOf(`${year}-${month}-${day}`) : refuse(`参数 ${name} 不是日期`);
}

export function askedDayType({ text }: Call, name = 'daytype'): keyof typeof finer {
  const dayType = text(name);
  return dayType === 'day' || dayType === 'month' || dayType === 'year' ? dayType : refuse(`参数 ${name} 不是日期类型`);
}

/** The day in hours, the month in days or the year in months that `daytype` and `time` name. */
export const askedPeriod = (call: Call, dayTypeName = 'daytype'): Period =>
  periodAt(askedDayType(call, dayTypeName), askedTime(call, 'time'));

/** For "day" the first day in hours, for "month" the days from the first to the last, for "year" the months. */
export function askedRange(call: Call, dayType: keyof typeof finer, first: string, last: string): Period {
  const from = askedTime(call, first);
  return dayType === 'day' ? periodAt('day', from) : periodBetween(finer[dayType], from, askedTime(call, last));
}

/** The rows of the page that `start` counts, from `firstPage` on. */
export function askedPage<Row>({ number }: Call, rows: readonly Row[], firstPage = 0): Row[] {
  const limit = number('limit', 20);
  const offset = Math.max(number('start', firstPage) - firstPage, 0) * limit;
  return rows.slice(offset, offset + limit);
}

/** As replies show amounts and money. A quotient without a divisor is `null`. */
export const shown = (value: number, decimals = 2) => (Number.isFinite(value) ? round(value, decimals) : null);
