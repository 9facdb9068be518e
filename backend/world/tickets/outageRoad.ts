/*
 * Works out how an outage ticket moves along its road: its next status, its next handler and its
 * history. `nextStatusOf` goes by the verdict at the present step; `movedOn` closes the last stay,
 * opens the next one and returns just the changed fields. The status is not among them, so the
 * caller adds it, and both functions need the ticket as it was sent, before either result is
 * merged in.
 */
import { stepAt, textOf } from '~/core/ticket/model/names';
import { powerStartStop, Status } from '~/services/power-start-stop/kinds/powerStartStop';
import { activeFieldsAt, fieldsAt, isBranchActive, isOutageStep, stepOf } from '~/services/power-start-stop/kinds/stepFields';

import { formatTime } from '../clock';

/** One stay of a ticket at a step. */
export interface Stay {
  step: string;
  taskDefName: string;
  taskStatus: string;
  taskUserNo: string;
  taskUserName: string;
  beginTime: string;
  endTime?: string;
  backReason?: string;
  note?: string[];
}

export interface Outage {
  status?: string;
  history?: readonly Stay[];
  [field: string]: unknown;
}

/**
 * Walked by index, so the order of the values in `Status` is the order of the steps.
 */
const road: readonly string[] = Object.values(Status).slice(1);

export const titleOf = (step: string) => powerStartStop.steps[stepAt(powerStartStop, step) ?? '']?.title ?? '';

/** The value of the step's one key that fits, in the set that counts. */
function valueOf(ticket: Outage, fits: RegExp) {
  const field = activeFieldsAt(stepOf(ticket), ticket).find(({ name }) => fits.test(name));
  return field ? textOf(ticket[field.name]) : '';
}

/** "1" also for a step that has no result. */
export const verdictOf = (ticket: Outage) => valueOf(ticket, /Flag$/) || '1';

export function nextStatusOf(ticket: Outage) {
  const step = stepOf(ticket);
  const verdict = verdictOf(ticket);
  if (verdict === '2') return Status.End;
  // Power that was restored for a time is cut again, so the ticket starts a second round.
  if (verdict === '1' && step === Status.Step6 && ticket.sdType === '2') return Status.Step1;
  // A "0" goes one step back and other verdicts one step on; an index off either end gives `End`.
  return road[road.indexOf(step) + (verdict === '0' ? -1 : 1)] ?? Status.End;
}

export function stayAt(step: string, ticket: Outage, at: number, taskStatus = '处理中'): Stay {
  const prefix = !isBranchActive(step, ticket) || step === Status.Step4 ? '' : isOutageStep(step) ? '再次' : '临时';
  const handler = { taskUserNo: textOf(ticket.lcclrId), taskUserName: textOf(ticket.lcclrName) };
  return { step, taskDefName: prefix + titleOf(step), taskStatus, ...handler, beginTime: formatTime(at) };
}

function closed(stay: Stay, ticket: Outage, at: number): Stay {
  const verdict = verdictOf(ticket);
  const endTime = formatTime(at);
  if (verdict === '0') return { ...stay, endTime, taskStatus: '回退', backReason: valueOf(ticket, /Reason$/) };
  const isTemporary = stay.step === Status.Step4 && ticket.sdType === '2';
  const note = [verdict === '2' && '未送电，流程终结', isTemporary && '临时送电', isTemporary && ticket.lssdyy, ticket.bz];
  // A stay that began with a ticket sent back keeps that mark when it is completed.
  return { ...stay, endTime, taskStatus: stay.taskStatus === '被回退' ? '被回退' : '已完成', note: note.map(textOf).filter(Boolean) };
}

/** What a send changes beside the status: whose turn it is, the history, and the fields that are to be filled in anew. */
export function movedOn(ticket: Outage, at: number): Outage {
  const to = nextStatusOf(ticket);
  const stays = ticket.history ?? [];
  const history = stays.map(stay => (stay === stays.at(-1) ? closed(stay, ticket, at) : stay));
  if (to === Status.End) return { history, lcclrId: undefined, lcclrName: undefined };

  if (verdictOf(ticket) === '0') {
    // A step can occur twice after a repeated outage, so the latest stay there tells who gets the
    // ticket back.
    const before = stays.findLast(({ step }) => step === to);
    // Merged into the ticket before `stayAt` is called, as that takes the handler's number and
    // name from it.
    const handler = { lcclrId: before?.taskUserNo, lcclrName: before?.taskUserName };
    return { ...handler, history: [...history, stayAt(to, { ...ticket, ...handler }, at, '被回退')] };
  }

  // The sender has named the next handler in a `tj` field of the step being left. Once `reFlag` is
  // "1", later moves keep it.
  const changes = {
    lcclrId: valueOf(ticket, /^tj.*Id$/),
    lcclrName: valueOf(ticket, /^tj.*Name$/),
    reFlag: to === Status.Step1 ? '1' : ticket.reFlag,
  };
  // `Step4` is cleared in full, another step in its active fields, which are chosen with the new
  // `reFlag` already in place.
  const stale = to === Status.Step4 ? fieldsAt(to) : activeFieldsAt(to, { ...ticket, ...changes });
  // The clearing comes first, so that the values spread after it survive.
  return {
    ...Object.fromEntries(stale.map(({ name }) => [name, undefined])),
    // After a repeated outage, the applicant is not the one whom the first outage named.
    ...(to === Status.Step4 && { sdsqrId: changes.lcclrId, sdsqrName: changes.lcclrName }),
    ...changes,
    history: [...history, stayAt(to, { ...ticket, ...changes }, at)],
  };
}
