import { z } from 'zod';

import { Id, listOf } from '~/core/api/replyParts';
import { figure, text } from '~/core/workflow/fieldSchemas';

/** Whatever it holds is shown as a figure, or as "--". */
const shown = z.unknown().optional();

export const parseAccount = z
  .object({ id: Id, lxName: text, amount: figure })
  .transform(({ id, lxName, amount }) => ({ id, name: lxName ?? '', amount: amount ?? '--' }));
export type PrepayAccount = z.infer<typeof parseAccount>;

const parseMeterRecord = z
  .object({ meterId: Id.nullish(), name: text, eValue: shown, sValue: shown })
  .transform(({ meterId, name, eValue, sValue }) => ({ id: meterId, name, value: eValue, preValue: sValue }));
export type MeterRecord = z.infer<typeof parseMeterRecord>;

export const parseUserPrepayInfo = z
  .object({
    id: Id,
    name: text,
    addr: text,
    phone: text,
    consBuro: Id.nullish(),
    accountList: listOf(parseAccount),
    elecList: listOf(parseMeterRecord),
    waterList: listOf(parseMeterRecord),
  })
  .transform(({ addr, accountList, elecList, waterList, ...named }) => ({
    ...named,
    address: addr,
    accounts: accountList,
    elec: elecList,
    water: waterList,
  }));
export type UserPrepayInfo = z.infer<typeof parseUserPrepayInfo>;

/** The figures of one kind, each list for yesterday, this month and last month. Their names hold the kind's word. */
export const usageOf = (word: 'Epower' | 'Water') =>
  z.record(z.string(), z.unknown()).transform(reply => {
    const periods = ['yesterday', 'nowMonth', 'lastMonth'];
    return {
      available: reply[`canUse${word}`],
      values: periods.map(period => reply[period + word]),
      charges: periods.map(period => reply[`${period}Charge`]),
    };
  });
export type Usage = z.infer<ReturnType<typeof usageOf>>;

export const UsageDay = z.looseObject({ tjrq: text });
export type UsageDay = z.infer<typeof UsageDay>;

export const Transaction = z.object({ id: Id.nullish(), deriction: text, payTime: text, amount: text });
export type Transaction = z.infer<typeof Transaction>;
