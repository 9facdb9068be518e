/*
 * Serves the duty roster of leaders and their requests to swap a day. Duty days come from
 * `dutyOn`, while requests live in the shared list behind `changes`, whose entries are altered in
 * place. A request made here starts at "qr", where the person asked answers it, and the answer
 * moves it to "gd". Answering and withdrawing both go through `openChange`, which refuses a
 * request that is no longer open.
 */
import { randomUUID } from 'node:crypto';
import { z } from 'zod';

import { refuse, type Call } from '../answer';
import { rest } from '../rest';
import { withStatus } from '../withStatus';
import { DAY, formatTime, timeOf } from '../world/clock';
import { findUser, orgsUnder } from '../world/organisations';
import { changes, dutyOn, isOpen, type Change } from '../world/roster';

const LONGEST_RANGE = 62;
const day = z.iso.date();

/**
 * Limits each query to the user's organisation and those under it.
 */
const askedUnit = ({ user, text }: Call) =>
  orgsUnder(user.orgNo).find(({ orgNo }) => orgNo === text('orgNo'))?.orgNo ?? refuse('无权查看该单位');

function dutyDays(call: Call) {
  const [orgNo, { startDate, endDate }] = [askedUnit(call), call.read({ startDate: day, endDate: day })];
  // Both ends count: the 1st to the 3rd is a difference of 2 and gives 3 days. Longer ranges are
  // cut to the limit without a refusal, and an end before the start gives an empty list.
  const length = Math.min((timeOf(endDate) - timeOf(startDate)) / DAY + 1, LONGEST_RANGE);
  return Array.from({ length }, (_, at) => {
    const zbDate = formatTime(timeOf(startDate) + at * DAY, 'YYYY-MM-DD');
    const { uuid, orgName, leader, requests } = dutyOn(orgNo, zbDate);
    const isExistChange = requests.length ? '1' : '0';
    return { uuid, orgNo, orgName, zbDate, zbldId: leader?.userNo ?? '', zbldName: leader?.userName ?? '', isExistChange };
  });
}

/**
 * `isAgree` is null until the request has been answered, then "1" or "0".
 */
function reply({ uuid, orgNo, date, applicant, asked, reason, status, isAgreed, isWithdrawn }: Change) {
  const { uuid: dutyUuid, orgName } = dutyOn(orgNo, date);
  return {
    uuid,
    dutyUuid,
    orgNo,
    orgName,
    zbDate: date,
    beforeZbldId: applicant.userNo,
    beforeZbldName: applicant.userName,
    beforePhone: applicant.mobile,
    nowZbldId: asked.userNo,
    nowZbldName: asked.userName,
    nowPhone: asked.mobile,
    changeWatchReason: reason,
    status,
    isAgree: isAgreed === undefined ? null : String(Number(isAgreed)),
    recordFlag: isWithdrawn ? 'DELETE' : 'NORMAL',
  };
}

function changeList(call: Call) {
  const orgNo = askedUnit(call);
  const { startDate, endDate } = call.read({ startDate: day, endDate: day });
  // ISO dates sort as text in the order of time, so plain string comparison is enough.
  const found = changes().filter(change => change.orgNo === orgNo && change.date >= startDate && change.date <= endDate);
  // New requests are pushed at the end, so reversing puts the latest first; `toReversed` copies
  // and leaves the shared list as it is.
  return call.paged(found.toReversed()).map(reply);
}

function request(call: Call) {
  const { user, text, read } = call;
  const [orgNo, { zbDate: date }] = [askedUnit(call), read({ zbDate: day })];
  const { uuid, leader, requests } = dutyOn(orgNo, date);
  // The duty's uuid must belong to the date sent with it. Users are compared as objects, which
  // holds only while both sides come from the same set of users.
  if (uuid !== text('dutyUuid') || leader !== user) refuse('只可对自己的值班日调班');
  // A duty day can have one open request at a time.
  if (requests.some(isOpen)) refuse('该值班日已有未完成的调班申请');
  const asked = findUser(text('nowZbldId'));
  if (!asked || asked === user || asked.orgNo !== user.orgNo) refuse('被申请人须是本单位的其他人员');
  changes().push({ uuid: randomUUID(), orgNo, date, applicant: user, asked, reason: text('changeWatchReason'), status: 'qr' });
}

function openChange({ text }: Call) {
  const change = changes().find(({ uuid }) => uuid === text('uuid')) ?? refuse('调班申请不存在');
  return isOpen(change) ? change : refuse('该调班申请已结束');
}

function sendOn(call: Call) {
  const change = openChange(call);
  if (change.status === 'sq') {
    if (change.applicant !== call.user) refuse('只有申请人可以发送');
    // Only the applicant moves a request from "sq" to "qr"; it is then up to the person asked.
    change.status = 'qr';
  } else {
    if (change.asked !== call.user) refuse('只有被申请人可以答复');
    // Any number but 1 counts as a no, and either answer ends at "gd".
    change.isAgreed = call.number('isAgree') === 1;
    change.status = 'gd';
  }
}

function withdraw(call: Call) {
  const change = openChange(call);
  if (change.applicant !== call.user) refuse('只有申请人可以取消');
  // The request stays in the list and is shown with the flag "DELETE".
  change.isWithdrawn = true;
}

export default () => {
  const at = 'rest-service/QVZ/safetyProduction';
  // One path serves both: with a uuid the call moves an existing request on, without one it makes
  // a new request.
  const send = (call: Call) => (call.args.uuid ? sendOn(call) : request(call));
  rest.post(`${at}/QueryLeaderWatchDutyList`, withStatus(dutyDays));
  rest.post(`${at}/QueryLeaderWatchChangeList`, withStatus(changeList));
  rest.post(`${at}/SendLeaderWatchChangeData`, withStatus(send));
  rest.post('rest-service/QVZ/epowerSale/DeleteLeaderWatchChangeData', withStatus(withdraw));
};
