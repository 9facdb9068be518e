/*
 * Works out the fields of a demo ticket from its kind and its planned course, as if people had
 * filled in the steps behind it. `fieldsAfter` merges small objects in order: what the passed
 * steps require, the handlers, then place, people and hours, and last the demo's texts.
 */
import { rulesOf, stemOf } from '~/core/ticket/model/formOf';
import { DRAFT, keyOf } from '~/core/ticket/model/names';
import type { TicketForm, TicketKind, TicketRecord } from '~/core/ticket/model/TicketKind';

import { formatTime, HOUR } from '../clock';
import { orgs, type User } from '../organisations';
import type { TicketFields, TicketFlow } from './defineTickets';
import type { Course } from './seedTickets';

/**
 * People are held as two parallel lists, numbers joined by "," and names by "，"; nobody gives two
 * empty strings.
 */
const peopleOf = (kind: TicketKind) => (stem: string, people: readonly User[]) => ({
  [keyOf(kind, `${stem}_id`)]: people.map(({ userNo }) => userNo).join(','),
  [keyOf(kind, `${stem}_name`)]: people.map(({ userName }) => userName).join('，'),
});

/** What a step must hold to have been sent on. */
function filledAt(code: string, kind: TicketKind, { handlers, leader, crew, timeAt }: Course): TicketRecord[] {
  const form: TicketForm = kind.steps[code] ?? {};
  const { rows = [], fill = {} } = form;
  const required = rulesOf(form).map(([name]) => name);
  // A step that `whose` doesn't list, such as a draft, has no handler of its own and falls to the
  // leader.
  const handler = handlers[code] ?? leader;
  const named = peopleOf(kind);
  return rows.map(row => {
    if (!('name' in row) || !required.includes(row.name)) return {};
    if (row.type === 'time') return { [row.name]: formatTime(timeAt(code)) };
    // A "0" sends a ticket back, which would not fit a step that it has passed.
    if (row.type === 'result') return { [row.name]: '1' };
    if (row.type === 'phone') return { [row.name]: handler.mobile };
    if (row.type === 'user') return named(stemOf(row.name), [handler]);
    if (row.type === 'pickOrType') return named(stemOf(row.name), crew);
    if (row.type === 'people') return named(row.name, crew);
    // The work leader stands where the name ends in `gzfzr`, in capitals or not; elsewhere the
    // step's handler does.
    if (row.type === 'person') return named(row.name, [/gzfzr$/i.test(row.name) ? leader : handler]);
    // A default that isn't a string is passed over, and the field stays out.
    return typeof fill[row.name] === 'string' ? { [row.name]: fill[row.name] } : {};
  });
}

/** What a demo ticket holds after its course. Its own texts come last, and win. */
export function fieldsAfter({ kind, whose, skips = [], demo }: TicketFlow, course: Course): TicketFields {
  const { site, device, leader, crew, start, step: present, handlers, hasPassed } = course;
  const codes = Object.keys(kind.steps);
  const named = peopleOf(kind);
  const field = (snakeKey: string, value: unknown) => ({ [keyOf(kind, snakeKey)]: value });
  const place = demo.site.toLowerCase();
  // A draft names its first handler already.
  const isHandedTo = (code: string) =>
    code === present || hasPassed(code) || (present === DRAFT && code === codes[1] && !skips.includes(code));

  // Later objects win: a field that two steps fill keeps the later step's value, and a handler
  // replaces whom `filledAt` named under the same key. The draft's rows are filled even while the
  // ticket is still a draft.
  return Object.assign(
    {},
    ...codes.flatMap(code => (code === DRAFT || hasPassed(code) ? filledAt(code, kind, course) : [])),
    ...Object.entries(handlers).map(([code, user]) => (isHandedTo(code) ? named(whose[code]?.[0] ?? '', [user]) : {})),
    field('org_no', site.orgNo),
    field('org_name', orgs.get(site.orgNo)?.orgName),
    field(`${place}_id`, String(site.id)),
    field(`${place}_name`, site.name),
    field('dev_id', String(device.id)),
    field('dev_name', device.name),
    field('jxbz_id', leader.deptNo),
    field('jxbz_name', leader.deptName),
    named('gzfzr', [leader]),
    named('gzbry', crew),
    field('gzbrys', String(crew.length)),
    field(`${kind.period}_kssj`, formatTime(start)),
    field(`${kind.period}_jssj`, formatTime(start + 8 * HOUR)),
    demo.textsOf(course),
  );
}
