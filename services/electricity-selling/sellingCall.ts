import { z, type ZodType } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { listOf } from '~/core/api/replyParts';
import { result, status } from '~/core/api/takes';

/** Where a method of the selling service is. Its arguments are the JSON body; none are an empty record. */
export const sellingMethod = <Args>(method: string) =>
  ({
    name: ['selling', method],
    via: 'olderService',
    path: `rest-service/QVZ/epowerSale/${method}`,
    send: (args: Args) => ({ json: args ?? {} }),
  }) as const;

/** A method that gives a `result`. */
export const sellingQuery = <Args = void, Result = unknown>(method: string, schema: ZodType<Result>) =>
  endpoint<Args, Result>({ ...sellingMethod<Args>(method), take: result(0, schema) });

/** A method that gives a list. */
export const sellingList = <Args, Row>(method: string, row: ZodType<Row>) => sellingQuery<Args, Row[]>(method, listOf(row));

/** A method of which only the `status` counts. */
export const sellingSave = <Args>(method: string) =>
  endpoint<Args, unknown>({ ...sellingMethod<Args>(method), writes: true, take: status(0, z.unknown()) });
