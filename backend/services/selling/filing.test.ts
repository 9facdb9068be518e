/*
 * Checks the filing rules through the client's own API layer against a local back end: who is
 * refused what, and how requests for delay, modification and transfer change a record or contract.
 * `refusalOf` sends one call as a given user and returns the words of the refusal, and `passes`
 * expects none. The tests read and change the `filing()` store directly, so they can look up ids
 * and see the effect of a call at once.
 */
import { call } from '~/core/api/call';
import { serviceTokenManager } from '~/core/api/clients';
import { endpoint } from '~/core/api/endpoint';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';

import { DAY, timeOf } from '../../world/clock';
import type { RequestKind } from '../../world/selling/Filing';
import { filing } from '../../world/selling/filingTable';
import { salesmanOf } from '../../world/selling/sales';

const backEnd = startLocalBackEnd();

interface Reply {
  message?: string;
  data?: { message: string };
}

/** The words of the refusal; none for a call that has passed. */
async function refusalOf(userNo: string, method: string, body: object) {
  backEnd.signIn(userNo);
  // Drops the token kept from the previous user, so that this call goes out under the user just
  // signed in.
  serviceTokenManager.invalid();
  // Saving a contract has its own route; the other methods used here share the older service.
  const where =
    method === 'saveContractBaseInfo'
      ? ({ via: 'olderMicro', path: `sem-microservice-business/sem/contract/${method}` } as const)
      : ({ via: 'olderService', path: `rest-service/QVZ/epowerSale/${method}` } as const);
  const reply = await call(endpoint<object, Reply>({ ...where, name: method, take: sent => sent as Reply }), body);
  // An empty `message` counts as an answer, so `data` is looked at only when there is no `message`
  // at all. Taking out the words for a successful save leaves '' for both routes.
  return reply.message ?? reply.data?.message.replace('保存成功', '');
}

const passes = async (...asked: Parameters<typeof refusalOf>) => expect(await refusalOf(...asked)).toBe('');
const recordOf = (companyNo: string) => filing().records.find(({ uuid }) => uuid === `record-${companyNo}`)!;
/**
 * Contracts are matched by the record object itself, not by a copied number.
 */
const contractOf = (companyNo: string) => filing().contracts.find(({ record }) => record === recordOf(companyNo))!.uuid;
const requestOf = (kind: RequestKind, no: string) => filing().requests[kind].find(({ companyNo }) => companyNo === no)!.uuid;

/**
 * The auditor's part of a request: '1' agrees and '0' turns down.
 */
const agreed = { shResult: '1', shDate: '2026-01-01' };
const delay = { saveType: '20', recordUuid: 'record-120004', sqPostponeDays: '7', postponeReason: '审批中' };
const signing = { sendType: 'visit', contractSignDate: '2026-01-01 00:00:00', isSubmit: true };

// prettier-ignore
test.each<[string, string, () => object, string]>([
  ['demosales', 'SaveRecordBaseInfoData', () => ({ saveType: '40', uuid: 'record-120004' }), '请先编制合同'],
  ['demosales', 'SaveRecordBaseInfoData', () => ({ saveType: '40', uuid: 'record-120006' }), '当前状态为签约中'],
  ['demosales', 'QueryRecordBaseInfoData', () => ({ uuid: 'record-110004' }), '无权查看'],
  ['democustomer', 'QueryRecordBaseInfoData', () => ({ uuid: 'record-120004' }), '无权查看'],
  ['demo', 'DeleteRecordBaseInfoData', () => ({ uuid: 'record-120001' }), '不能删除'],
  ['demosales', 'SaveRecordPostponeData', () => ({ ...delay, sqPostponeDays: '七' }), '正数'],
  ['demo', 'SaveRecordPostponeData', () => ({ ...delay, recordUuid: 'record-110007' }), '请勿重复提交'],
  ['demo', 'SaveRecordPostponeData', () => ({ ...agreed, saveType: '40', uuid: requestOf('delay', '130007') }), '待客户确认'],
  ['demosales', 'SaveQuoteData', () => ({ ...agreed, saveType: '30', uuid: requestOf('quote', '120004') }), '没有审核权限'],
  ['demosales', 'SaveContractSignData', () => ({ ...signing, uuid: contractOf('120007') }), '当前状态为备案中'],
  ['demosales', 'saveContractBaseInfo', () => ({ uuid: contractOf('120006') }), '合同已锁定'],
])('%s is refused %s (%#)', async (userNo, method, body, words) => {
  // The bodies are functions because the ids are looked up in the store, which should happen when
  // the test runs and not while the table is being built.
  expect(await refusalOf(userNo, method, body())).toContain(words);
});

test.each([
  ['1', 7],
  ['0', 0],
])('a delay that the customer has confirmed and the audit answers with %s adds %d days', async (shResult, days) => {
  const record = recordOf('120001');
  // Set directly in the store, without a move, to bring this record into a state that allows a
  // delay.
  record.recordStatus = '30';
  // Kept as a number now, because the back end changes this same record object.
  const before = timeOf(record.recordEndDate!);
  await passes('demosales', 'SaveRecordPostponeData', { ...delay, recordUuid: record.uuid });
  const uuid = requestOf('delay', '120001');
  // The customer's confirmation has to come before the audit; the table above shows the audit
  // refused without it.
  await passes('democustomer', 'SaveRecordPostponeData', { uuid, saveType: '30', shKhqr: '1' });
  await passes('demo', 'SaveRecordPostponeData', { ...delay, ...agreed, uuid, saveType: '40', shResult });
  // Agreed, the end moves by the 7 days asked for; turned down, it stays where it was.
  expect(timeOf(record.recordEndDate!) - before).toBe(days * DAY);
});

test('a passed modification opens a contract for one save', async () => {
  await passes('demo', 'SaveContractModifyApplyData', { ...agreed, saveType: '20', uuid: requestOf('modification', '120006') });
  await passes('demosales', 'saveContractBaseInfo', { uuid: contractOf('120006') });
  // The first save has locked the contract again, so the same call is now refused.
  expect(await refusalOf('demosales', 'saveContractBaseInfo', { uuid: contractOf('120006') })).toContain('合同已锁定');
});

test('a company goes to the salesman who holds its record when the signing is submitted', async () => {
  await passes('demo', 'SaveRecordRelationTransferData', { ...agreed, saveType: '40', uuid: requestOf('transfer', '120007') });
  // Read after the transfer, so `sqrNo` is the new holder, which the next line makes sure of.
  const { uuid, sqrNo } = recordOf('120007');
  expect(sqrNo).not.toBe('demosales');
  // Moves the record into signing; before that, the signing would be refused for its status.
  await passes('demo', 'SaveRecordBaseInfoData', { saveType: '40', uuid });
  await passes('demo', 'SaveContractSignData', { ...signing, uuid: contractOf('120007'), isSubmit: false });
  // Saved but not submitted, the signing gives the company no salesman yet.
  expect(salesmanOf('120007')).toBeUndefined();
  await passes('demo', 'SaveContractSignData', { ...signing, uuid: contractOf('120007') });
  expect(salesmanOf('120007')?.userNo).toBe(sqrNo);
});
