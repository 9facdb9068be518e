import { z, type ZodType } from 'zod';

import type { Take } from '~/core/api/endpoint';
import { listIn, listOf } from '~/core/api/replyParts';
import { plain, result } from '~/core/api/takes';

const Refusal = z.object({ result: z.null().optional(), status: z.union([z.string(), z.number()]).refine(status => Number(status) !== 1) });

/** The `result` of a list whose `status` may be missing or of any type. Only a plain refusal fails, so that it can't pass for an empty page. */
export const pageOf =
  <Row>(row: ZodType<Row>): Take<Row[]> =>
  reply =>
    (Refusal.safeParse(reply).success ? result('1', listOf(row)) : plain(listIn('result', row)))(reply);
