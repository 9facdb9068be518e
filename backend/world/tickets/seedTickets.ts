import { mapValues, sortBy } from 'es-toolkit';

import { ARCHIVED, DRAFT, statusOf } from '~/core/ticket/model/names';

import { DAY, HOUR, MINUTE, startOfDay, timeOf, wallClock } from '../clock';
import { childrenOf, equipmentOf, type Equipment } from '../equipment';
import { findUser, servingOrgOf, TOP_ORG, users, UserState, type User } from '../organisations';
import { seeded, type Chance } from '../seeded';
import type { Add } from '../workflows';
import type { TicketFields, TicketFlow } from './defineTickets';
import { fieldsAfter } from './fieldsAfter';

/** One made-up piece of work. */
export interface Work {
  site: Equipment;
  device: Equipment;
  leader: User;
  crew: readonly User[];
  /** Where the ticket waits, and which one it is of those that wait there. */
  step: string;
  nth: number;
  /** When it is planned to begin. */
  start: number;
  /** Whether the ticket has this step behind it. */
  hasPassed: (step: string) => boolean;
}

/** How it came to where it is. */
export interface Course extends Work {
  author: User;
  createdAt: number;
  /** The steps behind it. */
  passed: readonly string[];
  /** By step. */
  handlers: Readonly<Record<string, User>>;
  timeAt: (step: string) => number;
}

export interface Demo {
  seed: number;
  /** How many tickets wait at each step. */
  atEachStep: number;
  /** So many more wait for the demo user at the first step. */
  mineAtFirst?: number;
  /** The demo user is the work leader of his own tickets. */
  ledByMe?: boolean;
  /** Three in four wait for the demo user, in place of one. */
  mostlyMine?: boolean;
  /** One is still being drafted in the office, for a kind that the app can't draft. */
  hasDraft?: boolean;
  site: 'Substation' | 'SDLine' | 'Line' | 'EpowerSystem';
  /** The ticket's texts and rows. Its people, times and results follow from the kind. */
  textsOf: (work: Work) => TicketFields;
}

/** Four a month, in this one and the last three; none in the future. */
function archivedStarts() {
  const now = Date.now();
  return [3, 2, 1, 0].flatMap(back => {
    const month = timeOf(wallClock().startOf('month').subtract(back, 'month'));
    return [0, 6, 13, 21]
      .map(day => month + day * DAY + 9 * HOUR)
      .flatMap((start, at) => (start + DAY < now ? start : at === 0 ? month : []));
  });
}

interface Plan extends Pick<Work, 'step' | 'nth' | 'start'> {
  /** It waits for the demo user. */
  isMine: boolean;
}

const codesOf = ({ kind }: TicketFlow) => [...Object.keys(kind.steps), ARCHIVED];

/** How many tickets there are at each step, and when their work begins. */
function plansOf(flow: TicketFlow): Plan[] {
  const { skips = [], demo } = flow;
  const codes = codesOf(flow);
  const tomorrow = startOfDay(Date.now()) + DAY + 9 * HOUR;
  const plans = codes.flatMap((step, at) => {
    if (step === ARCHIVED) return archivedStarts().map((start, nth) => ({ step, start, nth, isMine: false }));
    // The later the step, the nearer the work; at the last one it is over.
    const start = tomorrow + (codes.length - 4 - at) * DAY;
    const length = skips.includes(step) ? 1 : demo.atEachStep + (at === 0 ? (demo.mineAtFirst ?? 0) : 0);
    return Array.from({ length }, (_, nth) => ({
      step,
      start: start - (nth % 2) * DAY,
      nth,
      isMine: (demo.mostlyMine ? nth % 4 !== 3 : nth % 4 === 0) || nth >= demo.atEachStep,
    }));
  });
  if (demo.hasDraft) plans.push({ step: DRAFT, start: tomorrow + 2 * DAY, nth: 0, isMine: false });
  return sortBy(plans, ['start']);
}

/** Gives a planned ticket its place, its people and its times. */
function courseOf(flow: TicketFlow, { isMine, ...plan }: Plan, chance: Chance): Course {
  const { whose, skips = [], demo } = flow;
  const { step: present, start } = plan;
  const codes = codesOf(flow);
  const me = isMine ? findUser('demo') : undefined;

  const site = chance.pick(equipmentOf(TOP_ORG, demo.site));
  const device = chance.pick(childrenOf(site.id));
  const employer = servingOrgOf(site.orgNo);
  const staff = [...users.values()].filter(
    ({ orgNo, userNo, userState }) => orgNo === employer && userState === UserState.valid && !userNo.startsWith('demo'),
  );
  const leader = (demo.ledByMe && me) || chance.pick(staff.filter(({ deptName }) => deptName.endsWith('班')));
  const crew = [...new Set([1, 2, 3].map(() => chance.pick(staff.filter(one => one !== leader))))];
  const createdAt = startOfDay(Math.min(start, Date.now() - DAY)) - 2 * DAY + 9 * HOUR - chance.between(0, 40) * MINUTE;
  const handlers = mapValues(whose, (_, step) => (step === present && me) || chance.pick(staff));

  const passed = codes.slice(0, Math.max(codes.indexOf(present), 0)).filter(step => !skips.includes(step));
  const finish = codes.includes('zj') ? codes.indexOf('zj') : codes.length - 2;
  /** Signed ahead in office hours, permitted just before the work, and finished after it. */
  function timeAt(step: string) {
    const onTheDay = codes.indexOf(step) >= finish ? start + 8 * HOUR : step.endsWith('xk') && start - 15 * MINUTE;
    return onTheDay && onTheDay < Date.now() ? onTheDay : createdAt + codes.indexOf(step) * 2 * HOUR;
  }
  const author = (present === DRAFT && me) || leader;
  const hasPassed = (step: string) => passed.includes(step);
  return { ...plan, site, device, leader, crew, author, createdAt, handlers, passed, hasPassed, timeAt };
}

/** Tickets at every step, some of them the demo user's, and in the archive. */
export function seedTickets(flow: TicketFlow, add: Add<TicketFields>): void {
  const chance = seeded(flow.demo.seed);
  for (const plan of plansOf(flow)) {
    const course = courseOf(flow, plan, chance);
    const { step, author, createdAt, crew, handlers, passed, timeAt } = course;
    const lastStep = passed.at(-1);
    add(fieldsAfter(flow, course), {
      author: author.userNo,
      status: statusOf(flow.kind, step),
      createdAt,
      // One that the app can't draft has come from the office.
      sender: step === DRAFT ? undefined : crew[0],
      ...(lastStep && { movedAt: timeAt(lastStep), sender: handlers[lastStep] ?? author }),
    });
  }
}
