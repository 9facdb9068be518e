import { z } from 'zod';

import { endpoint, type Take } from '~/core/api/endpoint';
import { Id, listOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { list, page, plain, result } from '~/core/api/takes';
import { isRecord } from '~/core/tools/isRecord';
import { normalizeSearchParams } from '~/core/tools/normalizeSearchParams';

import { parseAccount, parseUserPrepayInfo, Transaction, UsageDay, usageOf, type PrepayAccount } from './records';

const PREPAID = { type: 'CBSF' };

export const queryConsumerInfo = endpoint({
  ...restRow('/QVZ/account/queryConsumerInfo'),
  send: (_: undefined) => ({ json: PREPAID }),
  take: result(0, listOf(parseUserPrepayInfo)),
});

export const queryConsumerEleData = endpoint({
  ...restRow<{ devId: Id }>('/QVZ/meterreading/QueryConsumerEleData'),
  take: result(0, usageOf('Epower')),
});

export const queryConsumerWaterData = endpoint({
  ...restRow<{ devId: Id }>('/QVZ/meterreading/QueryConsumerWaterData'),
  take: result(0, usageOf('Water')),
});

const days = (method: string) =>
  endpoint({
    ...restRow<{ devId?: Id; yearMonth: string; monthType: string; subburo?: Id }>(`/QVZ/meterreading/${method}`),
    take: result(0, listOf(UsageDay)),
  });

export const queryEleDays = days('QueryDaysConsumerEleData');
export const queryWaterDays = days('QueryDaysConsumerWaterData');

const Accounts = listOf(parseAccount);

/** A list counts whatever the status says; only a refusal without one is a failure. */
const takeAccounts: Take<PrepayAccount[]> = reply =>
  isRecord(reply) && (reply.result != null || reply.status === undefined) ? plain(Accounts)(reply.result) : result(0, Accounts)(reply);

export const queryAccountInfo = endpoint({
  ...restRow('/QVZ/account/queryAccountInfo'),
  send: (_: undefined) => ({ json: PREPAID }),
  take: takeAccounts,
});

export const queryAccountDetail = endpoint({
  ...restRow<{ accountId?: Id; start: number; limit: number }>('/QVZ/account/queryAccountDetail'),
  take: result(0, listOf(Transaction)),
});

export interface Recharge {
  amount: number;
  accountId: Id;
  accountName: string;
}

export const getOrderInfo = endpoint({
  ...restRow('/QVZ/account/getOrderInfo'),
  send: ({ accountName, ...order }: Recharge & { paytype: string }) => ({
    json: { ...PREPAID, ...order, subject: `${accountName}充值`, body: `${accountName}充值` },
  }),
  acts: true,
  take: result(0, z.looseObject({ orderId: z.string().min(1).or(z.number()) })),
});

export const isOrderPayed = endpoint({
  ...restRow<{ orderId: Id }>('/QVZ/account/queryOrderInfo'),
  take: result(
    0,
    z.looseObject({}).transform(({ status }) => status === '1'),
  ),
});

const takeGardenBlocks = list(z.object({ title: z.string(), value: z.string() }));

export const getGardenBlocks = endpoint({
  name: ['cost-manage', 'profile-items'],
  via: 'micro',
  method: 'get',
  path: 'ppm-microservice-business/ppm/gardenblock/list/comboitem',
  send: (_: undefined) => ({}),
  // What has no id can't be chosen, nor asked about.
  take: (...reply) => takeGardenBlocks(...reply).filter(({ value }) => value),
});

export const getChargeList = endpoint({
  name: ['cost-manage', 'charge-list'],
  via: 'micro',
  method: 'get',
  path: 'ppm-microservice-business/ppm/accountapp/chargeList',
  send: (filter: { type: string; gardenId: string; amountStatus: string; page: number }) => ({
    query: normalizeSearchParams({ ...filter, results: 100 }),
  }),
  take: page(z.object({ clientName: z.string(), amount: z.string() })),
});
