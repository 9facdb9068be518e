import { z } from 'zod';

import { call } from '~/core/api/call';
import type { Endpoint, Take } from '~/core/api/endpoint';
import { assertDataStatus, plain } from '~/core/api/takes';
import { createAppAsyncThunk } from '~/core/store/asyncThunk';

const count = z.union([z.number(), z.string()]);
export type Count = z.infer<typeof count>;

const readCount = plain(z.object({ result: count }));

/** The number in a reply whose status reads "0". */
export const takeCount: Take<Count> = reply => readCount(assertDataStatus('0')(reply)).result;

/** The thunk that loads a count. A newer call ends the one before, which may have set out before the write that the newer follows. */
export function createCountLoad<Arg = void>(type: string, row: Endpoint<Arg, Count>) {
  let endFormer: (() => void) | undefined;
  return createAppAsyncThunk(type, (arg: Arg, { signal, abort }) => {
    endFormer?.();
    endFormer = abort;
    return call(row, arg, { signal });
  });
}
