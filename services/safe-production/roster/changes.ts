import { call } from '~/core/api/call';

import { sendChange, withdrawChange, type LeaderWatchChange } from './endpoints';

const DutyScheduleStatus = { SQ: 'sq', QR: 'qr', GD: 'gd' };

/** What can be done with a request: the button's text, and the call. */
export const operations = {
  cancel: { title: '取消', run: ({ uuid }: LeaderWatchChange) => call(withdrawChange, { uuid }) },
  send: { title: '发送', run: (change: LeaderWatchChange) => call(sendChange, change) },
  refuse: { title: '拒绝', run: (change: LeaderWatchChange) => call(sendChange, { ...change, isAgree: 0 }) },
  agree: { title: '同意', run: (change: LeaderWatchChange) => call(sendChange, { ...change, isAgree: 1 }) },
};

export type Operation = keyof typeof operations;

/** The same text as long as the request's buttons do the same. */
export const actsOn = ({ uuid, status, recordFlag }: LeaderWatchChange) => `${uuid} ${status} ${recordFlag}`;

/** How a request stands, and what this user may do with it. */
export function stateOf(change: LeaderWatchChange, userNo: string | undefined): [text: string, offered: Operation[]] {
  const [isApplicant, isAsked] = [change.beforeZbldId === userNo, change.nowZbldId === userNo];
  if (change.recordFlag === 'DELETE') return ['已取消', []];
  switch (change.status) {
    case DutyScheduleStatus.SQ:
      return ['申请中', isApplicant ? ['cancel', 'send'] : []];
    case DutyScheduleStatus.QR:
      return ['确认中', isApplicant ? ['cancel'] : isAsked ? ['refuse', 'agree'] : []];
    case DutyScheduleStatus.GD:
      return [change.isAgree === '1' ? '已同意' : '已拒绝', []];
    default:
      return ['', []];
  }
}
