/*
 * Moves each request from filing to archive and lists requests for those who may see them. A
 * `Kind` holds what differs between requests: its status codes, the step that each `saveType`
 * runs, how a new request is built and what an agreed one changes. `saving` picks the step, and
 * `listing` turns the stored requests into replies. They live in the arrays of
 * `filing().requests`, where `apply` puts new ones in front and the later steps change them in
 * place.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';

import { ALL_ROWS, refuse, type Call } from '../../answer';
import { DAY, formatTime, timeOf } from '../../world/clock';
import { findUser, type User } from '../../world/organisations';
import {
  DAY_FORMAT,
  heldBy,
  NO,
  numberOf,
  RecordStatus,
  YES,
  type FilingRecord,
  type Request,
  type RequestKind,
  type Stage,
} from '../../world/selling/Filing';
import { companyInReach, filing, recordToChange, signFor } from '../../world/selling/filingTable';
import { roleOf } from '../../world/selling/sales';
import { contractFor, documentOf } from './contractAccess';
import { serveSelling } from './serveSelling';

/**
 * What a kind supplies itself. `apply` adds the id, the number and the stage, and puts the caller
 * before any further `parties`.
 */
type Application = Omit<Request, 'uuid' | 'taskNo' | 'stage' | 'parties'> & { parties?: string[] };

interface Kind {
  name: RequestKind;
  /** `shStatus` by stage; a kind with the stage "confirm" asks the customer first. */
  codes: Partial<Record<Stage, string>>;
  /** By `saveType`. */
  steps: Record<string, typeof apply>;
  /**
   * Runs before anything is stored, so a refusal in it leaves no request behind.
   */
  application: (call: Call) => Application;
  /** What follows when the auditor agrees. It refuses before it changes anything. */
  onAgreed?: (request: Request, call: Call) => void;
}

const stageNames: Record<Stage, string> = { draft: '填报', confirm: '待客户确认', audit: '待审核', archive: '已审核' };

/**
 * Null and a missing value both become undefined, while an empty text stays as it is.
 */
const optional = z
  .string()
  .nullish()
  .transform(text => text ?? undefined);
const answer = z.enum([YES, NO]);
const today = () => formatTime(Date.now(), DAY_FORMAT);

/**
 * Staff see each request, a salesman those he is a party to, and others those of their own
 * company. The filter gives a new array of the same objects, so a change to one found here reaches
 * the store.
 */
function requestsOf({ name }: Kind, user: User) {
  const role = roleOf(user);
  const isSeen = ({ parties, companyNo }: Request) =>
    role === 'staff' || (role === 'salesman' ? parties.includes(user.userNo) : companyNo === user.orgNo);
  return filing().requests[name].filter(isSeen);
}

/**
 * An unknown id and one the caller may not see get the same refusal. The check of the stage keeps
 * a step from running twice: once audited, a request is in "archive" and no longer waits for
 * "audit".
 */
function waitingAt(stage: Stage, kind: Kind, { user, text }: Call) {
  const request = requestsOf(kind, user).find(({ uuid }) => uuid === text('uuid')) ?? refuse('申请不存在或无权查看');
  return request.stage === stage ? request : refuse(`该申请${stageNames[request.stage]}，不能进行此操作`);
}

function apply(kind: Kind, call: Call) {
  const { parties = [], ...application } = kind.application(call);
  const before = filing().requests[kind.name];
  // Only requests of the same kind count: a pending delay blocks a second delay of that record,
  // but not a transfer. Without a record, as for quotes, there is no rival, so several may wait at
  // once.
  const isRival = ({ record, contract, stage }: Request) =>
    record && record === application.record && contract === application.contract && (stage === 'confirm' || stage === 'audit');
  if (before.some(isRival)) refuse('已有申请正在处理，请勿重复提交');
  const stage = kind.codes.confirm ? 'confirm' : 'audit';
  // `numberOf` is worked out before the insertion, so it gets the list without the new request.
  before.unshift({
    ...application,
    uuid: randomUUID(),
    taskNo: numberOf(kind.name, before),
    stage,
    parties: [call.user.userNo, ...parties],
  });
}

/**
 * A "no" from the customer goes straight to "archive", so the auditor never gets the request and
 * `onAgreed` does not run.
 */
function confirm(kind: Kind, call: Call) {
  if (roleOf(call.user) !== 'customer') refuse('该申请由客户确认');
  const request = waitingAt('confirm', kind, call);
  const { shKhqr } = call.read({ shKhqr: answer });
  request.fields.shKhqr = shKhqr;
  request.stage = shKhqr === YES ? 'audit' : 'archive';
}

function audit(kind: Kind, call: Call) {
  const { user, read } = call;
  if (roleOf(user) !== 'staff') refuse('没有审核权限');
  const request = waitingAt('audit', kind, call);
  const verdict = read({ shResult: answer, shOpinion: optional, shDate: z.string().min(1) });
  // Comes before the verdict is written: if it refuses, the request stays in "audit" without a
  // result and can be audited again.
  if (verdict.shResult === YES) kind.onAgreed?.(request, call);
  Object.assign(request.fields, verdict, { shrNo: user.userNo, shrName: user.userName });
  request.stage = 'archive';
}

/**
 * Holds the record itself rather than a copy, so that `onAgreed` can later change it through the
 * request.
 */
const about = (record: FilingRecord) => ({ record, companyNo: record.companyNo, companyName: record.companyName });
const applicant = ({ userNo, userName }: User) => ({ sqrNo: userNo, sqrName: userName });

const MOST_DAYS = 3650;

/**
 * Bounds both the days asked for and those the auditor grants. 3650 passes; 0, 3651 and a missing
 * value, which becomes NaN, are refused.
 */
function daysAsked({ args }: Call) {
  const days = Number(args.sqPostponeDays);
  return days > 0 && days <= MOST_DAYS ? days : refuse(`延期天数须为不超过${MOST_DAYS}的正数`);
}

/**
 * Here `saveType` is the code of the stage a step normally leads to: 20 files for the customer, 30
 * passes on to the auditor, 40 archives.
 */
const ofRecords = { codes: { draft: '10', confirm: '20', audit: '30', archive: '40' }, steps: { 20: apply, 30: confirm, 40: audit } };
/**
 * With no code for "confirm", `apply` starts these kinds at "audit".
 */
const unconfirmed = { draft: '10', audit: '20', archive: '30' };

const delays: Kind = {
  ...ofRecords,
  name: 'delay',
  application: call => ({
    ...about(recordToChange(call.user, call.text('recordUuid'), RecordStatus.recording)),
    fields: {
      ...applicant(call.user),
      sqDate: today(),
      sqPostponeDays: String(daysAsked(call)),
      postponeReason: call.text('postponeReason'),
      bayqfjUrl: call.texts('bayqfjUrl'),
    },
  }),
  onAgreed({ record, fields }, call) {
    // The auditor may grant other days than were asked for.
    const days = daysAsked(call);
    // Replaces the days asked for, so lists show what was granted.
    fields.sqPostponeDays = String(days);
    // Counts from the record's present end, not from today. A record without an end date keeps
    // none, though the request is still archived.
    if (record?.recordEndDate) record.recordEndDate = formatTime(timeOf(record.recordEndDate) + days * DAY);
  },
};

const targetOf = (userNo: unknown) => findUser(String(userNo)) ?? refuse('转移对象不存在');

const transfers: Kind = {
  ...ofRecords,
  name: 'transfer',
  // `sqrNo` and `sqrName` are the person who receives the record here, not the caller, who goes
  // into `tbrNo` and `tbrName`.
  application({ user, text }) {
    const record = recordToChange(user, text('recordUuid'), RecordStatus.recording);
    const target = targetOf(text('sqrNo'));
    if (target.userNo === record.sqrNo) refuse('转移对象已是当前备案人');
    const people = {
      ...applicant(target),
      beforeSqrNo: record.sqrNo,
      beforeSqrName: record.sqrName,
      tbrNo: user.userNo,
      tbrName: user.userName,
    };
    // With the caller added by `apply`, the parties let the receiver and the holder so far see the
    // request too.
    return {
      ...about(record),
      parties: [target.userNo, record.sqrNo ?? ''],
      fields: { ...people, sqDate: today(), transferReason: text('transferReason') },
    };
  },
  onAgreed({ record, fields }) {
    if (!record) return;
    // Looks the receiver up again, as the audit may come long after the filing. The new holder
    // must be in the record before `signFor` gets it.
    Object.assign(record, heldBy(targetOf(fields.sqrNo)));
    if (record.recordStatus === RecordStatus.signed) signFor(record);
  },
};

const modifications: Kind = {
  name: 'modification',
  codes: unconfirmed,
  steps: { 10: apply, 20: audit },
  application({ user, text, read }) {
    const contract = contractFor(user, text('contractUuid'));
    const record = recordToChange(user, contract.record.uuid, RecordStatus.signing);
    // Only a locked contract needs a request, and agreeing to it does no more than unlock the
    // contract.
    if (contract.islock === NO) refuse('合同未锁定，可直接修改');
    return { ...about(record), contract, fields: { ...applicant(user), sqTime: text('sqTime'), ...read({ sqReason: optional }) } };
  },
  onAgreed({ contract }) {
    // The record may have left the signing status since the request was filed, so it is checked
    // again before unlocking.
    if (contract?.record.recordStatus !== RecordStatus.signing) refuse('合同已签约，不能再修改');
    contract.islock = NO;
  },
};

/**
 * Has no `onAgreed`: a verdict is only noted. Its `saveType` values are 20 and 30, where a
 * modification uses 10 and 20.
 */
const quotes: Kind = {
  name: 'quote',
  codes: unconfirmed,
  steps: { 20: apply, 30: audit },
  application({ user, text, texts }) {
    if (roleOf(user) !== 'salesman') refuse('报价由售电业务员提交');
    const { orgNo, orgName } = companyInReach(user, text('companyNo'));
    const bjfjUrl = texts('bjfjUrl');
    if (!bjfjUrl.length) refuse('请上传报价文件');
    return { companyNo: orgNo, companyName: orgName, fields: { bjfjUrl, bjrNo: user.userNo, bjrName: user.userName, bjDate: today() } };
  },
};

const listing =
  (kind: Kind, isWanted: (request: Request, call: Call) => boolean = () => true) =>
  (call: Call) => {
    const wanted = requestsOf(kind, call.user).filter(request => isWanted(request, call));
    // `parties` is taken out so that it is not sent, and record and contract shrink to ids.
    // `fields` is spread after the request, so its values win where names meet.
    return call.paged(wanted, ALL_ROWS).map(({ record, contract, stage, fields, parties: _, ...request }) => ({
      ...request,
      ...fields,
      recordUuid: record?.uuid,
      ...(contract && { contractUuid: contract.uuid, contractNo: contract.contractNo, htfjUrl: documentOf(contract, call) }),
      shStatus: kind.codes[stage],
      shStatusName: stageNames[stage],
    }));
  };

const saving = (kind: Kind) => (call: Call) => (kind.steps[call.number('saveType')] ?? refuse('不支持的保存类型'))(kind, call);

/**
 * For callers who are not customers this leaves an empty list.
 */
const awaitsCaller = ({ stage }: Request, { user }: Call) => stage === 'confirm' && roleOf(user) === 'customer';

/** The filter has codes of its own: "10" for those still open, "20" for the audited, "30" for all. */
const passesFilter = ({ stage }: Request, { args }: Call) => args.shStatus !== (stage === 'archive' ? '10' : '20');

/** Delays, transfers, changes of contract and quotes: asked for by a salesman, audited by staff. */
export default () =>
  serveSelling({
    QueryRecordPostponeList: listing(delays),
    QueryRecordPostponeInKhqrList: listing(delays, awaitsCaller),
    SaveRecordPostponeData: saving(delays),
    QueryRecordRelationTransferList: listing(transfers),
    QueryRecordRelationTransferInKhqrList: listing(transfers, awaitsCaller),
    SaveRecordRelationTransferData: saving(transfers),
    QueryContractModifyApplyList: listing(modifications, passesFilter),
    SaveContractModifyApplyData: saving(modifications),
    QueryQuoteList: listing(quotes),
    SaveQuoteData: saving(quotes),
  });
