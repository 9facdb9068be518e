/*
 * Serves the outage tickets: list, detail, saving, sending, deleting, the history and the people
 * to choose from. Saving and sending share `writing`, which takes over only the fields of the
 * ticket's present step, checks them and stores them; a send then moves the ticket on. Tickets go
 * out through asSent, which adds what depends on the caller and on the other tickets, so those
 * values are worked out anew for each reply.
 */
import { intersection, omit, pick } from 'es-toolkit';

import { pathsOf, textOf } from '~/core/ticket/model/names';
import { powerStartStop, Status, STILL_HELD } from '~/services/power-start-stop/kinds/powerStartStop';
import { activeFieldsAt, stepOf, validateStep } from '~/services/power-start-stop/kinds/stepFields';

import { refuse, type Call, type Handler } from '../answer';
import { entity, list, micro, simple } from '../micro';
import { outageTickets } from '../world/flows/outageTickets';
import { findUser, TOP_ORG, type User } from '../world/organisations';
import { movedOn, stayAt, verdictOf, type Outage } from '../world/tickets/outageRoad';
import { maintenanceDeptsUnder, staffOf } from '../world/tickets/seedOutages';
import type { Filed } from '../world/workflows';

/**
 * Each field holds ids joined by commas: `a,b` and `c` give a, b and c. Splitting an empty text
 * gives one empty entry, which is filtered out, or two tickets without devices would seem to share
 * one.
 */
const devicesOf = ({ jxtdsbId, xgtdsbId }: Outage) => [jxtdsbId, xgtdsbId].flatMap(ids => textOf(ids).split(',')).filter(Boolean);

/** The other tickets that hold one of its devices switched off. One whose restore is approved holds none, or two would wait for each other. */
const holdersOf = (ticket: Outage, user: User) =>
  outageTickets
    .list({ ...user, orgNo: TOP_ORG })
    .filter(({ record }) => record.uuid !== ticket.uuid && (record.status === Status.Step4 || record.status === Status.Step5))
    .filter(({ record }) => intersection(devicesOf(record), devicesOf(ticket)).length > 0);

/**
 * Used both for the flag in a reply and for the check on delete, so the two cannot disagree.
 */
const mayDelete = ({ record, author }: Filed<Outage>, user: User) => record.status === Status.Start && author === user.userNo;

function asSent(filed: Filed<Outage>, user: User) {
  const { length } = holdersOf(filed.record, user);
  return {
    ...omit(filed.record, ['history']),
    optFlag: mayDelete(filed, user) ? '1' : '0',
    reSdFlag: length > 0 ? '是' : '否',
    reSdNum: String(length),
  };
}

/**
 * It has no uuid yet; the first save gives it one.
 */
function begunBy({ userNo, userName }: User): Outage {
  const ticket = { status: Status.Start, reFlag: '0', lcclrId: userNo, lcclrName: userName };
  return { ...ticket, history: [stayAt(Status.Step1, ticket, Date.now())] };
}

/** The whole ticket comes back, but only the set of its step that counts is taken. */
const writing =
  (intent: 'save' | 'send') =>
  ({ args, user }: Call) => {
    const held = args.uuid ? outageTickets.get(textOf(args.uuid), user).record : begunBy(user);
    // Catches a request from a screen opened before the ticket moved on, whose fields would belong
    // to another step. A request without a status is not compared.
    if (args.status && args.status !== held.status) refuse('该工作票已不在此环节，请重新打开');
    const step = stepOf(held);
    // At this step the sent `sdType` is put in before the fields are chosen, so that
    // activeFieldsAt judges by the new value and not by the stored one.
    const chosen = { ...held, ...(step === Status.Step4 && { sdType: args.sdType }) };
    const keys = activeFieldsAt(step, chosen).map(({ name }) => name);
    // Whatever else the request contains is ignored, so it cannot change the status or the fields
    // of another step.
    const ticket: Outage = { ...chosen, ...pick(args, keys) };
    const [missing] = Object.keys(validateStep(ticket));
    if (missing) refuse(`参数错误：${missing}`);

    // Only a send with verdict 1 at this step is held back by other tickets. Saving, or sending
    // another verdict, goes through.
    const isRestoring = intent === 'send' && step === Status.Step6 && verdictOf(ticket) === '1';
    const holders = isRestoring ? holdersOf(ticket, user).map(({ number }) => number) : [];
    if (holders.length > 0) refuse(`工作票 ${holders.join('、')} 仍在该设备上检修，不能送电`, STILL_HELD);

    // Whose turn it is counts as it was before the send.
    const { uuid } = outageTickets.save(ticket, user);
    // The uuid comes from the save just before, because a new ticket has none of its own until
    // then.
    if (intent === 'send') outageTickets.send({ ...ticket, ...movedOn(ticket, Date.now()), uuid }, user);
    // Read again, so that the reply shows the ticket as it stands after the send.
    return entity(asSent(outageTickets.get(uuid, user), user));
  };

/** The head of each team approves, and its other members switch. Two of the demo's accounts may do both. */
function candidates({ text, args, user }: Call) {
  const both = ['demo', 'demomfa'].flatMap(userNo => findUser(userNo) ?? []);
  // The first of a team's staff counts as its head. For a team of a, b and c, type `PZR` gives a,
  // and any other type gives b and c.
  const staff = maintenanceDeptsUnder(user.orgNo).flatMap(({ value }) =>
    staffOf(value).filter((_, at) => (at === 0) === (text('type') === 'PZR')),
  );
  // The Set keeps an account that is on both lists from appearing twice.
  return [...new Set([...both, ...staff])]
    .filter(({ deptNo }) => !args.deptNo || deptNo === args.deptNo)
    .map(({ userNo, userName, mobile, deptName }) => ({ userNo, userName, userMobile: mobile, deptName }));
}

export default () => {
  const paths = pathsOf(powerStartStop);
  // The leading slash is cut off, as the routes are registered without one.
  const on = (method: string, handler: Handler) => micro.post(`${powerStartStop.path.slice(1)}/${method}`, handler);
  const askedFor = ({ text, user }: Call) => outageTickets.get(text('uuid'), user);

  micro.post(paths.list.slice(1), ({ args, paged, user }) => {
    const found = outageTickets.list(user).filter(({ record }) => !args.jxdwId || record.jxdwId === args.jxdwId);
    return list(paged(found).map(filed => asSent(filed, user)));
  });
  micro.post(paths.detail.slice(1), call => entity(asSent(askedFor(call), call.user)));
  on('save', writing('save'));
  on('send', writing('send'));
  on('delete', call => {
    const filed = askedFor(call);
    if (!mayDelete(filed, call.user)) refuse('只能删除自己拟写且未发送的工作票');
    outageTickets.remove(filed);
    return simple('删除成功');
  });
  // The entries are numbered from 1 in the order of the history. A ticket without a history gives
  // an empty list.
  on('getProcessTaskList', call =>
    list((askedFor(call).record.history ?? []).map((stay, at) => ({ id: String(at + 1), ...omit(stay, ['step', 'taskUserNo']) }))),
  );
  on('jxdwList', ({ user }) => list(maintenanceDeptsUnder(user.orgNo)));
  on('getApUnderList', call => list(candidates(call)));
};
