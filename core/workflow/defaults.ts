import dayjs, { type Dayjs } from 'dayjs';

import { isEmpty } from '~/core/form/isEmpty';
import type { AuthUser } from '~/core/login/auth';

import { fieldsOf, formatDetail, isPairEmpty, type Field, type Pair } from './pairs';

export const TO_THE_SECOND = 'YYYY-MM-DD HH:mm:ss';
export const TO_THE_MINUTE = 'YYYY-MM-DD HH:mm';

export interface Times {
  /** When the form was opened. */
  opened: Dayjs;
  /** The same, or when its user last came back to the app after a pause. */
  now: Dayjs;
}

/** What a default may be made of. */
export interface FillSources<Values, Extras = unknown> extends Times {
  /** With their nodes, and with the defaults that stand above this one. */
  values: Values;
  user?: AuthUser;
  extras: Extras;
}

/** By field, in the order in which they are filled: a constant, or a function. The default of a node fills its pair. */
export type Defaults<Values, Extras = unknown> = {
  [Name in keyof Values]?: Values[Name] | ((sources: FillSources<Values, Extras>) => Values[Name] | undefined);
};

type Who = Pick<FillSources<unknown>, 'user'>;

export const me = ({ user }: Who) => user && { id: user.userNo, name: user.userName };
export const myDepartment = ({ user }: Who) => user && { id: user.deptNo, name: user.deptName };

export const now =
  (format = TO_THE_SECOND) =>
  (sources: { now: Dayjs }) =>
    sources.now.format(format);

/** For what was found or begun before the form was opened: unlike `now`, it does not follow the user's return to the app. */
export const whenOpened =
  (format = TO_THE_SECOND) =>
  (sources: { opened: Dayjs }) =>
    sources.opened.format(format);

/** Another field or node of the record. */
export const copyOf =
  <Name extends string>(name: Name) =>
  <Values extends Partial<Record<Name, unknown>>>({ values }: { values: Values }) =>
    values[name];

/** The record with the defaults in its empty fields. */
export function fillDefaults<Values extends object, Extras>(
  defaults: Defaults<Values, Extras> | undefined,
  pairs: readonly Pair<Values>[],
  record: Values,
  { now = dayjs(), opened = now, ...sources }: Omit<FillSources<Values, Extras>, 'values' | keyof Times> & Partial<Times>,
): Values {
  let filled = record;
  for (const [name, fill] of Object.entries(defaults ?? {}) as [Field<Values>, unknown][]) {
    const pair = pairs.find(({ node }) => node === name);
    if (pair ? !isPairEmpty(pair, filled) : !isEmpty(filled[name])) continue;
    const value: unknown = typeof fill === 'function' ? fill({ ...sources, now, opened, values: formatDetail(pairs, filled) }) : fill;
    if (value != null) filled = { ...filled, ...(pair ? fieldsOf(pair, value) : { [name]: value }) };
  }
  return filled;
}
