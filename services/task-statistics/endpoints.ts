/*
 * Builds endpoints for the statistics services, which share one call shape: a module, a method and
 * params. methodRow does the common work, and the other builders add the schema of the reply and
 * what an absent reply stands for. Counts are read leniently, so a missing one does not fail the
 * whole reply.
 */
import { z, type ZodType } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { businessCall, type BusinessCall } from '~/core/api/legacyCall';
import { Label, listOf } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';
import { readFigure } from '~/core/figure/readFigure';

import type { StatisticsDateLimit } from './dateLimit';

export type Module = BusinessCall['module'];

export interface OfPeriod {
  dateLimit: StatisticsDateLimit;
}

/** A count that a reply lacks is 0. */
export const Count = z
  .unknown()
  .optional()
  .transform(value => readFigure(value) ?? 0);

/**
 * The empty value must satisfy the schema, since it is parsed in place of a falsy reply: [] yields
 * no rows, and {} yields 0 for each count.
 */
const methodRow = <Params extends object, Reply>(module: Module, method: string, schema: ZodType<Reply>, empty: object) =>
  endpoint<Params, Reply>({
    name: method,
    via: 'legacy',
    send: params => businessCall({ module, method, params }),
    // With nothing to tell, the service may send nothing.
    take: reply => plain(schema)(reply || empty),
  });

export const listRow = <Params extends object, Row>(module: Module, method: string, row: ZodType<Row>) =>
  methodRow<Params, Row[]>(module, method, listOf(row), []);

/** The five units or persons with the most records. */
export const topRow = (module: Module, method: string, nameField: 'factoryName' | 'userName') =>
  listRow(
    module,
    method,
    z.object({ factoryName: Label, userName: Label, count: Count }).transform(row => ({ name: row[nameField], value: row.count })),
  );

/**
 * The fields are literal types, so a dashboard that reads a count not named here does not compile.
 */
export const countsRow = <const Field extends string>(module: Module, method: string, fields: readonly [Field, ...Field[]]) =>
  methodRow<Partial<OfPeriod>, Record<Field, number>>(module, method, z.looseRecord(z.enum(fields), Count), {});
