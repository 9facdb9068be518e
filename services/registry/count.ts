import { z } from 'zod';

import type { Take } from '~/core/api/endpoint';
import { assertDataStatus, plain } from '~/core/api/takes';

const count = z.union([z.number(), z.string()]);
export type Count = z.infer<typeof count>;

const readCount = plain(z.object({ result: count }));

/** The number in a reply whose status reads "0". */
export const takeCount: Take<Count> = reply => readCount(assertDataStatus('0')(reply)).result;
