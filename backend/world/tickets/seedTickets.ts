import { mapValues, sortBy } from 'es-toolkit';

import { rulesOf, stemOf } from '~/services/safe-production/ticket/model/formOf';
import { ARCHIVED, DRAFT, keyOf, statusOf } from '~/services/safe-production/ticket/model/names';
import type { TicketRecord, TicketStep } from '~/services/safe-production/ticket/model/TicketKind';

import { DAY, formatTime, HOUR, MINUTE, startOfDay, timeOf, wallClock } from '../clock';
import { childrenOf, equipmentOf, type Equipment } from '../equipment';
import { findUser, orgs, servingOrgOf, TOP_ORG, users, UserState, type User } from '../organisations';
import { seeded } from '../seeded';
import type { Add } from '../workflows';
import type { TicketFields, TicketFlow } from './defineTickets';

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

/** Tickets at every step, some of them the demo user's, and in the archive. */
export function seedTickets({ kind, whose, skips = [], demo }: TicketFlow, add: Add<TicketFields>): void {
  const chance = seeded(demo.seed);
  const codes = [...Object.keys(kind.steps), ARCHIVED];
  const sites = equipmentOf(TOP_ORG, demo.site);
  const me = findUser('demo');
  const field = (snakeKey: string, value: unknown) => ({ [keyOf(kind, snakeKey)]: value });
  const named = (stem: string, people: readonly User[]) => ({
    ...field(`${stem}_id`, people.map(({ userNo }) => userNo).join(',')),
    ...field(`${stem}_name`, people.map(({ userName }) => userName).join('，')),
  });

  const tomorrow = startOfDay(Date.now()) + DAY + 9 * HOUR;
  const plans = codes.flatMap((code, at) => {
    if (code === ARCHIVED) return archivedStarts().map((start, nth) => ({ code, start, nth, isMine: false }));
    // The later the step, the nearer the work; at the last one it is over.
    const start = tomorrow + (codes.length - 4 - at) * DAY;
    const length = skips.includes(code) ? 1 : demo.atEachStep + (at === 0 ? (demo.mineAtFirst ?? 0) : 0);
    return Array.from({ length }, (_, nth) => ({
      code,
      start: start - (nth % 2) * DAY,
      nth,
      isMine: (demo.mostlyMine ? nth % 4 !== 3 : nth % 4 === 0) || nth >= demo.atEachStep,
    }));
  });
  if (demo.hasDraft) plans.push({ code: DRAFT, start: tomorrow + 2 * DAY, nth: 0, isMine: false });

  for (const { code, start, nth, isMine } of sortBy(plans, ['start'])) {
    const site = chance.pick(sites);
    const device = chance.pick(childrenOf(site.id));
    const employer = servingOrgOf(site.orgNo);
    const staff = [...users.values()].filter(
      ({ orgNo, userNo, userState }) => orgNo === employer && userState === UserState.valid && !userNo.startsWith('demo'),
    );
    const leader = (demo.ledByMe && isMine && me) || chance.pick(staff.filter(({ deptName }) => deptName.endsWith('班')));
    const crew = [...new Set([1, 2, 3].map(() => chance.pick(staff.filter(one => one !== leader))))];
    const passed = codes.slice(0, Math.max(codes.indexOf(code), 0)).filter(step => !skips.includes(step));
    const createdAt = startOfDay(Math.min(start, Date.now() - DAY)) - 2 * DAY + 9 * HOUR - chance.between(0, 40) * MINUTE;
    /** Signed ahead in office hours, permitted just before the work, and finished after it. */
    const timeAt = (step: string) => {
      const onTheDay = step === codes.at(-2) ? start + 8 * HOUR : step.endsWith('xk') && start - 15 * MINUTE;
      return onTheDay && onTheDay < Date.now() ? onTheDay : createdAt + codes.indexOf(step) * 2 * HOUR;
    };
    const author = code === DRAFT && isMine && me ? me : leader;
    const handlers = mapValues(whose, (_, step) => (step === code && isMine && me ? me : chance.pick(staff)));

    /** What a step must hold to have been sent on. */
    const filled = (step: string, form: TicketStep): TicketRecord[] => {
      const { rows = [], fill = {} } = form;
      const required = rulesOf(form).map(([name]) => name);
      const handler = handlers[step] ?? leader;
      return rows.map(row => {
        if (!('name' in row) || !required.includes(row.name)) return {};
        if (row.type === 'time') return { [row.name]: formatTime(timeAt(step)) };
        if (row.type === 'result') return { [row.name]: '1' };
        if (row.type === 'phone') return { [row.name]: handler.mobile };
        if (row.type === 'user') return named(stemOf(row.name), [handler]);
        if (row.type === 'pickOrType') return named(stemOf(row.name), crew);
        if (row.type === 'people') return named(row.name, crew);
        if (row.type === 'person') return named(row.name, [/gzfzr$/i.test(row.name) ? leader : handler]);
        return typeof fill[row.name] === 'string' ? { [row.name]: fill[row.name] } : {};
      });
    };

    const fields: TicketFields = Object.assign(
      {},
      ...Object.entries(kind.steps).flatMap(([step, form]) => (step === DRAFT || passed.includes(step) ? filled(step, form) : [])),
      ...Object.entries(handlers).map(([step, user]) =>
        step === code || passed.includes(step) || (code === DRAFT && step === codes[1] && !skips.includes(step))
          ? named(whose[step]?.[0] ?? '', [user])
          : {},
      ),
      field('org_no', site.orgNo),
      field('org_name', orgs.get(site.orgNo)?.orgName),
      field(`${demo.site.toLowerCase()}_id`, String(site.id)),
      field(`${demo.site.toLowerCase()}_name`, site.name),
      field('dev_id', String(device.id)),
      field('dev_name', device.name),
      field('jxbz_id', leader.deptNo),
      field('jxbz_name', leader.deptName),
      named('gzfzr', [leader]),
      named('gzbry', crew),
      field('gzbrys', String(crew.length)),
      field(`${kind.period}_kssj`, formatTime(start)),
      field(`${kind.period}_jssj`, formatTime(start + 8 * HOUR)),
      demo.textsOf({ site, device, leader, crew, start, step: code, nth, hasPassed: step => passed.includes(step) }),
    );
    const lastStep = passed.at(-1);
    add(fields, {
      author: author.userNo,
      status: statusOf(kind, code),
      createdAt,
      // One that the app can't draft has come from the office.
      sender: code === DRAFT ? undefined : crew[0],
      ...(lastStep && { movedAt: timeAt(lastStep), sender: handlers[lastStep] ?? author }),
    });
  }
}
