import { randomUUID } from 'node:crypto';

import { formatTime } from '../clock';
import type { User } from '../organisations';

export const RecordStatus = {
  none: '10',
  fillup: '20',
  recording: '30',
  signing: '40',
  expiry: '50',
  signed: '60',
  confirm: '70',
} as const;
export type RecordStatus = (typeof RecordStatus)[keyof typeof RecordStatus];

export const recordStatusNames: Record<RecordStatus, string> = {
  10: '未备案',
  20: '预备案',
  30: '备案中',
  40: '签约中',
  50: '已逾期',
  60: '已签约',
  70: '待确认',
};

export const ContractStatus = { fillup: '10', signed: '20', expiry: '30', confirm: '40', archive: '50' } as const;

export const [YES, NO] = ['1', '0'];

export interface Move {
  uuid: string;
  from?: RecordStatus;
  to: RecordStatus;
  operatorName: string;
  operateTime: string;
}

export interface FilingRecord {
  uuid: string;
  recordStatus: RecordStatus;
  /** Absent for a customer that was added by its name alone. */
  companyNo?: string;
  companyName: string;
  province: string;
  city: string;
  area: string;
  address: string;
  contactName: string;
  contactPhone: string;
  sqrNo?: string;
  sqrName?: string;
  sqrPhone?: string;
  sqDate: string;
  recordStartDate?: string;
  recordEndDate?: string;
  yyzzUrl?: string;
  /** The oldest first. */
  moves: Move[];
  /** The numbers of the users who follow it. */
  followers: Set<string>;
}

export interface Contract {
  uuid: string;
  record: FilingRecord;
  contractNo: string;
  contractStatus: string;
  islock: string;
  contractCreateDate: string;
  signing?: { sendType: string; courierNo?: string; contractSignDate: string };
  /** What its form has saved. A demo contract has none until then, and is given what its company's use suggests. */
  entries?: Record<string, string>;
}

/** A request waits for the customer, for the audit, or for nobody any more. */
export type Stage = 'draft' | 'confirm' | 'audit' | 'archive';

export interface Request {
  uuid: string;
  taskNo: string;
  stage: Stage;
  companyNo?: string;
  companyName: string;
  /** A quote has neither. */
  record?: FilingRecord;
  contract?: Contract;
  /** The numbers of the salesmen whom it concerns. */
  parties: string[];
  /** The fields of its kind, and those of its audit. */
  fields: Record<string, string | string[] | undefined>;
}

export type RequestKind = 'delay' | 'transfer' | 'modification' | 'quote';

/** Each list has its newest entry first. */
export interface Filing {
  records: FilingRecord[];
  contracts: Contract[];
  requests: Record<RequestKind, Request[]>;
}

export const DAY_FORMAT = 'YYYY-MM-DD';

export function moveRecord(record: FilingRecord, to: RecordStatus, by: Pick<User, 'userName'>, time = Date.now()): void {
  const from = record.moves.at(-1)?.to;
  record.moves.push({ uuid: randomUUID(), from, to, operatorName: by.userName, operateTime: formatTime(time) });
  record.recordStatus = to;
}

export const heldBy = ({ userNo, userName, mobile }: User) => ({ sqrNo: userNo, sqrName: userName, sqrPhone: mobile });

const prefixes = { contract: 'SDHT', delay: 'YQ', transfer: 'ZY', modification: 'XG', quote: 'BJ' };

/** The number of the next in a list. */
export const numberOf = (kind: keyof typeof prefixes, before: readonly unknown[], time = Date.now()) =>
  `${prefixes[kind]}${formatTime(time, 'YYYYMMDD')}${String(before.length + 1).padStart(3, '0')}`;
