/*
 * Builds the starting set of filing records, contracts and requests for the demo companies. Each
 * company gets a story, which says what statuses its record has had, how long ago it began and
 * what was drawn up or asked for. seedFiling dates the stories back from today, takes them oldest
 * first and puts each result at the front of its list, so that the lists end up newest first and
 * their numbers rise with time. A contract and its requests point to the very record object in the
 * list, so a later change to it shows in all of them.
 */
import { sortBy } from 'es-toolkit';
import { randomUUID } from 'node:crypto';

import { DAY, formatTime, HOUR, MINUTE, startOfDay } from '../clock';
import { findUser, type Org, type User } from '../organisations';
import { contactOf, placeOf } from '../places';
import { demoFile } from '../storage';
import {
  ContractStatus,
  DAY_FORMAT,
  heldBy,
  moveRecord,
  NO,
  numberOf,
  RecordStatus,
  YES,
  type Contract,
  type Filing,
  type FilingRecord,
  type Request,
  type RequestKind,
  type Stage,
} from './Filing';
import { regionCodesOf } from './regions';
import { companies, salesmanOf, salesmenOfTeam, teams } from './sales';

const { none, fillup, recording, signing, expiry, signed, confirm } = RecordStatus;

/** How a company has come to stand. */
interface Story {
  /** The statuses that its record has had. */
  way: RecordStatus[];
  /** So many days ago it began. */
  age: number;
  /**
   * The status of its contract; without one, no contract is drawn up.
   */
  contract?: string;
  /**
   * The stage that each request has reached. A kind that is left out has not been asked for.
   */
  requests?: Partial<Record<RequestKind, Stage>>;
}

const toSigning = [none, recording, signing];

/** Of the companies that are still to be won, by the last digits of their number; where there are several, team by team in turn. */
// prettier-ignore
const stories: Record<string, Story[]> = {
  '04': [{ way: [none, recording], age: 4, requests: { quote: 'audit' } }],
  '06': [
    { way: toSigning, age: 9, contract: ContractStatus.fillup, requests: { modification: 'draft', quote: 'archive' } },
    { way: toSigning, age: 9, contract: ContractStatus.fillup, requests: { modification: 'audit', quote: 'archive' } },
    { way: [...toSigning, confirm], age: 10, contract: ContractStatus.confirm, requests: { quote: 'archive' } },
  ],
  '07': [
    { way: [none, recording], age: 13, contract: ContractStatus.fillup, requests: { delay: 'audit', transfer: 'confirm' } },
    { way: [none, recording], age: 13, contract: ContractStatus.fillup, requests: { transfer: 'audit' } },
    { way: [none, recording], age: 13, requests: { delay: 'confirm', transfer: 'draft' } },
    { way: [none, recording], age: 13, requests: { delay: 'draft' } },
  ],
  '09': [
    { way: [none], age: 2 },
    { way: [none, recording, expiry], age: 26, contract: ContractStatus.expiry },
    { way: [none, fillup], age: 3, requests: { quote: 'draft' } },
  ],
};

/**
 * A signed company gets a finished story that varies with its place in the list, any other one a
 * story from the table. At place 7, for example, the story began 401 days ago, its contract is
 * archived and it has past requests of every kind.
 */
function storyOf({ orgNo, parentNo }: Org, nth: number): Story | undefined {
  if (!salesmanOf(orgNo)) {
    const told = stories[orgNo.slice(-2)] ?? [];
    // With three stories, the fourth team gets 3 % 3 = 0, the first one again. Digits that are not
    // in the table give an empty list, whose index is NaN, and so no story and no record.
    return told[teams().findIndex(team => team.orgNo === parentNo) % told.length];
  }
  const past = nth % 3 === 0 ? undefined : 'archive';
  const contract = nth % 4 === 3 ? ContractStatus.archive : ContractStatus.signed;
  return {
    way: [...toSigning, signed],
    age: 380 + 3 * nth,
    contract,
    requests: { quote: 'archive', delay: past, transfer: past, modification: past },
  };
}

/** When each step of a story is taken, in days after its beginning. */
const days: Record<RecordStatus, number> = { 10: 0, 20: 1, 30: 0, 40: 6, 50: 15, 60: 12, 70: 8 };
/**
 * Matches the day of the expiry step above: that step comes at 15 days and 2 hours, an hour after
 * the period has ended.
 */
const FILING_DAYS = 15;
const DELAY_DAYS = 10;

/**
 * Plays the steps through moveRecord, so that the status and the history agree. The holder is
 * entered as the one who filed it.
 */
function recordOf({ orgNo, orgName }: Org, holder: User, way: readonly RecordStatus[], began: number): FilingRecord {
  const contact = contactOf(orgNo);
  const record: FilingRecord = {
    uuid: `record-${orgNo}`,
    recordStatus: none,
    companyNo: orgNo,
    companyName: orgName,
    ...regionCodesOf(orgNo),
    address: placeOf(orgNo).address,
    contactName: contact?.userName ?? '',
    contactPhone: contact?.mobile ?? '',
    ...heldBy(holder),
    sqDate: formatTime(began),
    moves: [],
    followers: new Set(),
  };
  // The order matters, since each move takes its "from" from the one before. The extra hour for
  // each step keeps apart those of the same day: none comes at 0 hours and recording at 1.
  way.forEach((status, at) =>
    moveRecord(record, status, status === expiry ? { userName: '系统' } : holder, began + days[status] * DAY + at * HOUR),
  );
  if (!way.includes(recording)) return record;
  // Recording is the second step wherever it occurs, so this is the time of its move.
  const filed = began + HOUR;
  const period = { recordStartDate: formatTime(filed), recordEndDate: formatTime(filed + FILING_DAYS * DAY) };
  // This is a new object, so callers must keep the one returned; the moves and followers are
  // shared with the first.
  return { ...record, ...period, yyzzUrl: demoFile('licence.jpg') };
}

interface Setting {
  holder: User;
  /** Another salesman of the team, where it has one. */
  colleague: User;
  time: number;
  /**
   * Whether the request is already archived.
   */
  isPast: boolean;
}

const applicant = ({ userNo, userName }: User) => ({ sqrNo: userNo, sqrName: userName });

const fieldsOf: Record<RequestKind, (setting: Setting) => Request['fields']> = {
  delay: ({ holder, time }) => ({
    ...applicant(holder),
    sqDate: formatTime(time, DAY_FORMAT),
    sqPostponeDays: String(DELAY_DAYS),
    postponeReason: '客户内部审批尚未完成，需延后签订合同',
  }),
  transfer({ holder, colleague, time, isPast }) {
    // A past transfer has brought the company to its present holder, while an open one would take
    // it away from him. The sqr fields therefore name the receiver here, and the tbr and before
    // fields the one who gives it up.
    const [from, to] = isPast ? [colleague, holder] : [holder, colleague];
    const asking = { tbrNo: from.userNo, tbrName: from.userName, sqDate: formatTime(time, DAY_FORMAT) };
    return {
      ...applicant(to),
      ...asking,
      beforeSqrNo: from.userNo,
      beforeSqrName: from.userName,
      transferReason: '负责片区调整，移交同组业务员继续跟进',
    };
  },
  modification: ({ holder, time }) => ({ ...applicant(holder), sqTime: formatTime(time), sqReason: '客户调整了生产计划，需修改分月电量' }),
  quote: ({ holder, time }) => ({
    bjrNo: holder.userNo,
    bjrName: holder.userName,
    bjDate: formatTime(time, DAY_FORMAT),
    bjfjUrl: [demoFile('quote.jpg')],
  }),
};

/**
 * In days after the story began. A modification comes on day 7, after the signing step of day 6.
 */
const askedAfter: Record<RequestKind, number> = { quote: 1, transfer: 3, delay: 5, modification: 7 };

/**
 * Called for archived requests only, with a time one day after the asking. Delays are refused and
 * the other kinds agreed to.
 */
function auditOf(kind: RequestKind, time: number): Request['fields'] {
  const auditor = findUser('demo');
  // A delay that had been agreed would have moved the end of its record.
  const verdict =
    kind === 'delay' ? { shResult: NO, shOpinion: '剩余时间充足，请按期签约' } : { shResult: YES, shOpinion: '情况属实，同意' };
  return {
    ...verdict,
    shrNo: auditor?.userNo,
    shrName: auditor?.userName,
    shDate: formatTime(time, kind === 'modification' ? undefined : DAY_FORMAT),
  };
}

/** A record for every company, with what has been drawn up and asked for it. */
export function seedFiling(): Filing {
  const filing: Filing = { records: [], contracts: [], requests: { delay: [], transfer: [], modification: [], quote: [] } };
  const told = companies().flatMap((company, nth) => {
    const story = storyOf(company, nth);
    // A company without a story drops out here but still counts in nth. The three minutes for each
    // place keep stories of the same age apart: place 10 begins at 9:30.
    return story ? [{ company, ...story, began: startOfDay() - story.age * DAY + 9 * HOUR + nth * 3 * MINUTE }] : [];
  });

  // Oldest first is needed twice: each unshift then leaves the newest in front, and numberOf
  // counts the entries already there, so the first contract ends in 001.
  for (const { company, way, contract: contractStatus, requests = {}, began } of sortBy(told, ['began'])) {
    const team = salesmenOfTeam(company.parentNo);
    // A company that nobody has signed is worked on by its team's first salesman. A team without
    // any gets no record for it.
    const holder = salesmanOf(company.orgNo) ?? team[0];
    if (!holder) continue;
    const record = recordOf(company, holder, way, began);
    if (record.recordStatus === signing) record.followers = new Set(['demo', holder.userNo]);
    filing.records.unshift(record);

    const drawnUp = began + 2 * DAY;
    // It is locked once its record has reached signing. The signing date is that of the last move,
    // which holds because signed ends every story in which it occurs.
    const contract: Contract | undefined =
      contractStatus === undefined
        ? undefined
        : {
            uuid: randomUUID(),
            record,
            contractNo: numberOf('contract', filing.contracts, drawnUp),
            contractStatus,
            islock: way.includes(signing) ? YES : NO,
            contractCreateDate: formatTime(drawnUp),
            signing: way.includes(signed) ? { sendType: 'visit', contractSignDate: record.moves.at(-1)?.operateTime ?? '' } : undefined,
          };
    if (contract) filing.contracts.unshift(contract);

    for (const kind of ['quote', 'transfer', 'delay', 'modification'] as const) {
      const stage = requests[kind];
      const colleague: User = team.find(other => other !== holder) ?? holder;
      // With a single salesman the colleague falls back to the holder, and there is nobody to
      // transfer to.
      if (!stage || (kind === 'transfer' && colleague === holder)) continue;
      const time = began + askedAfter[kind] * DAY;
      const isPast = stage === 'archive';
      // In these stories only delays and transfers wait for the customer, so those that are at the
      // audit or past it carry his confirmation.
      const isConfirmed = (kind === 'delay' || kind === 'transfer') && (isPast || stage === 'audit');
      filing.requests[kind].unshift({
        uuid: randomUUID(),
        taskNo: numberOf(kind, filing.requests[kind], time),
        stage,
        companyNo: company.orgNo,
        companyName: company.orgName,
        record: kind === 'quote' ? undefined : record,
        contract: kind === 'modification' ? contract : undefined,
        parties: [holder.userNo, ...(kind === 'transfer' ? [colleague.userNo] : [])],
        fields: {
          ...fieldsOf[kind]({ holder, colleague, time, isPast }),
          ...(isConfirmed && { shKhqr: YES }),
          ...(isPast && auditOf(kind, time + DAY)),
        },
      });
    }
  }

  // The demo customer's second site is still to be filed.
  const customer = companies().find(({ orgNo }) => orgNo === findUser('democustomer')?.orgNo);
  const holder = customer && salesmanOf(customer.orgNo);
  if (customer && holder) {
    const record = recordOf(customer, holder, [none], startOfDay() - DAY + 10 * HOUR);
    // recordOf makes the uuid from the company's number, so the second record needs a suffix to
    // stay distinct. It began yesterday at 10:00, later than all the stories, and so belongs in
    // front.
    filing.records.unshift({ ...record, uuid: `${record.uuid}-2`, address: `${record.address}二期厂区` });
  }
  return filing;
}
