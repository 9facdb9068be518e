import { z } from 'zod';

import { endpoint, type Take } from '~/core/api/endpoint';
import { Id, Label, listOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain, result, status } from '~/core/api/takes';
import { CustomApiError, NetworkError } from '~/core/errors/errors';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { figure, text } from '~/core/workflow/fieldSchemas';

export type OperationType = 'CUTOFF' | 'SETUP';

const GardenBlock = z.object({ gbBuro: Id, gbName: text, noteSwith: z.boolean().nullish().catch(false) });
export type GardenBlock = z.infer<typeof GardenBlock>;

const FeeControlRow = z.object({ meterId: Id.nullish(), consName: text, amount: figure, status: Label, statusName: text });
export type FeeControlRow = z.infer<typeof FeeControlRow>;

export const HELD = '1';
/** Only these may be cut off. */
export const IN_ARREARS = '2';

const Confirmation = z.object({
  confirmMemo: text,
  phoneList: z.array(z.coerce.string()).nullish(),
  meterId: Id.nullish(),
  type: z.string(),
});
export type Confirmation = z.infer<typeof Confirmation> & { gbBuro: Id };

/** To the server a command without a meter is one for the whole block. */
export const namesMeter = (meterId?: Id | null): meterId is Id => meterId != null && meterId !== '';

const meterFee = <Body extends object>(method: string) => restRow<Body>(`/QVZ/meterfee/${method}`);

const done = status(0, z.unknown());

export const queryGardenBlockInfo = endpoint({
  ...meterFee<object>('queryGardenBlockInfo'),
  take: result(0, listOf(GardenBlock)),
});

export const queryMeterFeeControlInfo = endpoint({
  ...meterFee<{ gbBuro: Id; type: OperationType }>('queryMeterFeeControlInfo'),
  take: result(0, listOf(FeeControlRow)),
});

export const saveGardenBlockInfo = endpoint({
  ...meterFee<{ gbBuro: Id; noteSwith: boolean }>('saveGardenBlockInfo'),
  writes: true,
  take: done,
});

export const saveHoldPowerInfo = endpoint({
  ...meterFee<{ meterId: Id; holdPower: boolean }>('saveHoldPowerInfo'),
  writes: true,
  take: done,
});

export const getControlConfirmInfo = endpoint({
  ...meterFee<{ gbBuro: Id; meterId: Id; type: OperationType }>('getControlConfirmInfo'),
  take: result(0, Confirmation),
});

type Addressee = Pick<Confirmation, 'gbBuro' | 'meterId'> & { phone?: string };

export const sendValidCode = endpoint({ ...meterFee<Addressee>('sendValidCode'), writes: true, take: done });

const parseAnswer = plain(z.object({ status: Id, message: text }));
const TAKEN_FOR_LATER = 2;

/** Gives what the server says of a command that is still under way. A reply without a status is no refusal: nobody knows then. */
const takeCommand: Take<string | undefined> = reply => {
  const answer = parseAnswer(reply);
  if (answer.status === 0) return undefined;
  if (answer.status === TAKEN_FOR_LATER) return answer.message ?? undefined;
  throw new CustomApiError(answer.message ?? '');
};

/** Nothing was done, and nothing will be. A repeat's refusal tells only of the repeat. */
export const isRefusal = (error: unknown) => [CustomApiError, NetworkError, UserAccessibleError].some(kind => error instanceof kind);

/** The server waits for the meters, and a whole block of them takes long. */
export const sendMeterControl = endpoint({
  ...meterFee<Addressee & { type: string; code: string }>('sendMeterControl'),
  writes: true,
  acts: true,
  take: takeCommand,
  timeout: 120_000,
});
