/*
 * Keeps the filing records of customers: lists and shows them, takes them from draft through
 * recording to signing, lets users follow them, and deletes them. `SaveRecordBaseInfoData` picks
 * one of `steps` by `saveType`, and each step checks the record's status before moving it on
 * through `moveRecord`. The last move, to signed, is not made here. Contracts and requests refer
 * to a record as an object, so records are changed in place and never swapped for copies. Two
 * further methods check a customer's details and ask for certification.
 */
import { mapValues, omit, orderBy, remove } from 'es-toolkit';
import { randomUUID } from 'node:crypto';
import { z } from 'zod';

import { ALL_ROWS, refuse, type Call } from '../../answer';
import { permissionsOf } from '../../world/accounts';
import { DAY, formatTime, timeOf } from '../../world/clock';
import { findUser, type User } from '../../world/organisations';
import { requestCertification } from '../../world/selling/certifications';
import { heldBy, moveRecord, RecordStatus, recordStatusNames, YES, type FilingRecord } from '../../world/selling/Filing';
import { companyInReach, filing, ownRecordsOf, recordFor, recordsOf, recordToChange } from '../../world/selling/filingTable';
import { roleOf } from '../../world/selling/sales';
import { serveSelling } from './serveSelling';

/**
 * Trimmed before it is measured, so a text of blanks is refused and the stored one has no blanks
 * around it.
 */
const filled = z.string().trim().min(1);
/**
 * Only dates that `timeOf` can read get in, since end dates are later used for reckoning.
 */
const time = filled.refine(text => Number.isFinite(timeOf(text)));
const place = { province: filled, city: filled, area: filled };
const customerFields = { ...place, address: filled, contactName: filled, contactPhone: filled, recordStartDate: time, recordEndDate: time };

/**
 * Moves go out as messages instead, and followers are a Set, which JSON would turn into an empty
 * object.
 */
const summaryOf = (record: FilingRecord) => ({
  ...omit(record, ['moves', 'followers']),
  recordStatusName: recordStatusNames[record.recordStatus],
});

const messagesOf = ({ uuid, companyName, moves }: FilingRecord) =>
  moves.map(({ from, to, ...move }) => ({
    ...move,
    moduleType: '10',
    moduleUuid: uuid,
    objectName: companyName,
    lastNodeStatusCode: from,
    lastNodeStatusName: from && recordStatusNames[from],
    nextNodeStatusCode: to,
    nextNodeStatusName: recordStatusNames[to],
  }));

/**
 * Compares objects, not uuids, so it works only as long as a contract holds the very record in the
 * store.
 */
const contractsOf = (record: FilingRecord) => filing().contracts.filter(contract => contract.record === record);

const detailOf = (record: FilingRecord, user: User) => ({
  ...summaryOf(record),
  isConcern: record.followers.has(user.userNo),
  flowMessageList: messagesOf(record),
  contractBaseInfoList: contractsOf(record).map(({ uuid, contractNo }) => ({ uuid, contractNo })),
});

const NEAR_ITS_END = 3 * DAY;

/** By the letters that end the names of their counts and lists. */
const categories: Record<string, (record: FilingRecord) => boolean> = {
  Xz: ({ recordStatus }) => recordStatus === RecordStatus.none,
  Baz: ({ recordStatus }) => recordStatus === RecordStatus.recording,
  Gd: ({ recordStatus }) => recordStatus === RecordStatus.signed,
  // Overlaps with `Baz`: a record still recording that ends in two days is in both. One whose end
  // has already passed counts too, as the difference is then negative.
  Lq: ({ recordStatus, recordEndDate = '' }) =>
    recordStatus === RecordStatus.recording && timeOf(recordEndDate) - Date.now() < NEAR_ITS_END,
  Yq: ({ recordStatus }) => recordStatus === RecordStatus.expiry,
};

/** By `saveType`. */
const steps: Record<string, (call: Call) => void> = {
  10({ user, read }) {
    if (roleOf(user) === 'customer') refuse('该操作由售电业务员办理');
    const entries = read({ ...customerFields, companyName: filled });
    // The draft has a typed company name but no company number; that comes with step 20.
    const record: FilingRecord = {
      ...entries,
      ...heldBy(user),
      uuid: randomUUID(),
      recordStatus: RecordStatus.none,
      sqDate: formatTime(Date.now()),
      moves: [],
      followers: new Set(),
    };
    moveRecord(record, RecordStatus.none, user);
    filing().records.unshift(record);
  },
  20({ user, text, read }) {
    const record = recordToChange(user, text('uuid'), RecordStatus.none);
    // The name is taken from the organisation found, so it replaces whatever was typed into the
    // draft.
    const { orgNo, orgName } = companyInReach(user, text('companyNo'));
    const holder = findUser(text('sqrNo')) ?? refuse('备案人不存在');
    const entries = read({ ...customerFields, sqrPhone: filled, yyzzUrl: filled });
    // Written only after all the checks above, so a refused submission leaves the draft as it was.
    // Later values win: the entries over the holder's own, the company over both.
    Object.assign(record, heldBy(holder), entries, { companyNo: orgNo, companyName: orgName });
    moveRecord(record, RecordStatus.recording, user);
  },
  40({ user, text }) {
    const record = recordToChange(user, text('uuid'), RecordStatus.recording);
    const contracts = contractsOf(record);
    if (!contracts.length) refuse('请先编制合同');
    // From here on `change` refuses these contracts until a modification has been passed.
    for (const contract of contracts) contract.islock = YES;
    moveRecord(record, RecordStatus.signing, user);
  },
};

/** Filing records, and the certifications of customers. */
export default () =>
  serveSelling({
    QueryRecordBaseInfoData({ user, args, text }) {
      // Without a uuid the user is shown the record of their own company.
      if (args.uuid) return detailOf(recordFor(user, text('uuid')), user);
      const own = filing().records.findLast(({ companyNo }) => companyNo === user.orgNo);
      return detailOf(own ?? refuse('没有本企业的备案记录'), user);
    },

    QueryMyRecordData({ user }) {
      const mine = ownRecordsOf(user);
      // A record may stand in several lists or in none, as one in signing does, so the counts need
      // not add up to the whole.
      const lists = mapValues(categories, belongs => mine.filter(belongs).map(summaryOf));
      // Two records under `Baz` become `recordCountBaz: 2` and `companyRecordBazList` with both of
      // them.
      const named = Object.entries(lists).flatMap(([letters, list]) => [
        [`recordCount${letters}`, list.length],
        [`companyRecord${letters}List`, list],
      ]);
      return { companyRecordList: mine.map(summaryOf), ...Object.fromEntries(named) };
    },

    QueryRecordBaseInfoList(call) {
      const { args } = call;
      // A missing name counts as '', which every name includes, and a level that is not given is
      // passed over.
      const isWanted = (record: FilingRecord) =>
        record.companyName.includes(String(args.companyName ?? '').trim()) &&
        (['province', 'city', 'area'] as const).every(level => !args[level] || record[level] === String(args[level]));
      return call.paged(recordsOf(call.user).filter(isWanted), ALL_ROWS).map(summaryOf);
    },

    QueryRecordConcernList(call) {
      const { user, args } = call;
      const followed = recordsOf(user).filter(({ followers }) => followers.has(user.userNo));
      const wanted = followed.filter(({ recordStatus }) => !args.recordStatus || recordStatus === args.recordStatus);
      return call.paged(wanted, ALL_ROWS).map(summaryOf);
    },

    // Reversed, so that of two moves in one second the later stands first.
    QueryFlowMessageList: call =>
      call.paged(orderBy(recordsOf(call.user).flatMap(messagesOf).reverse(), ['operateTime'], ['desc']), ALL_ROWS),

    // Read as a number, so '40' finds step 40; a type without a step is refused.
    SaveRecordBaseInfoData: call => (steps[call.number('saveType')] ?? refuse('不支持的保存类型'))(call),

    SaveRecordConcernData({ user, text }) {
      const { followers } = recordFor(user, text('recordUuid'));
      // '10' follows and any other value stops following; repeating either changes nothing, as
      // followers are a Set.
      if (text('saveType') === '10') followers.add(user.userNo);
      else followers.delete(user.userNo);
    },

    DeleteRecordBaseInfoData({ user, text }) {
      if (!permissionsOf(user).some(({ name }) => name === '/app/badelete.htm')) refuse('没有删除备案的权限');
      const record = recordToChange(user, text('uuid'));
      if (record.recordStatus === RecordStatus.signed) refuse('已签约的备案不能删除');
      const { records, contracts, requests } = filing();
      remove(records, one => one === record);
      // Contracts and requests of the record go with it, or they would still point to a record
      // that is no longer listed. `remove` works on the stored arrays themselves, so the store
      // needs no new ones.
      for (const list of [contracts, ...Object.values(requests)]) remove<{ record?: FilingRecord }>(list, one => one.record === record);
    },

    SaveAuthorizedUser({ user, read }) {
      // Read only to check it; none of the values are passed on. The number must be 17 digits
      // followed by a digit or a capital X.
      read({ userName: filled, identityCard: z.string().regex(/^\d{17}[\dX]$/), sfzZmUrl: filled, sfzFmUrl: filled });
      requestCertification('user', user);
    },

    SaveAuthorizedCompany({ user, read }) {
      read({ ...place, orgName: filled, orgCode: filled, legalName: filled, legalPhone: filled, yyzzUrl: filled });
      requestCertification('company', user);
    },
  });
