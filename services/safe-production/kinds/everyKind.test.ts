import { isEqual, uniq } from 'es-toolkit';
import { existsSync, readdirSync } from 'node:fs';
import { join, resolve } from 'node:path';

import { defaultExports } from '~/backend/defaultExports';
import { findUser } from '~/backend/world/organisations';
import type { Tickets } from '~/backend/world/tickets/defineTickets';
import { call } from '~/core/api/call';
import { hasRoute } from '~/core/testing/hasRoute';
import { startLocalBackEnd } from '~/core/testing/localBackEnd';
import { listOf } from '~/core/ticket/endpoints';
import { cardOf } from '~/core/ticket/model/cardOf';
import { ARCHIVED, DRAFT, keyOf, statusOf, stepAt, textOf } from '~/core/ticket/model/names';
import type { TicketRow } from '~/core/ticket/model/rows';
import type { TicketKind, TicketRecord } from '~/core/ticket/model/TicketKind';
import * as outageLists from '~/services/power-start-stop/PowerStartStopList';
import * as distributionLists from '~/services/safe-production-standard/distributionLists';
import * as operationLists from '~/services/safe-production-standard/OperationDemandList';
import * as workLists from '~/services/safe-production-standard/WorkDemandList';
import { workflowKinds } from '~/services/workflow/workflowKinds';

import * as lists from '../ticketLists';

jest.mock('~/core/ticket/list/createTicketList', () => ({ createTicketList: ({ kinds }: { kinds: unknown }) => kinds }));

// What a new kind could silently lack. Each failure names the kinds.

const backEnd = startLocalBackEnd();

const isKind = (exported: unknown): exported is TicketKind => typeof exported === 'object' && exported !== null && 'steps' in exported;
const kinds = readdirSync('services')
  .map(feature => resolve('services', feature, 'kinds'))
  .filter(existsSync)
  .flatMap(folder =>
    readdirSync(folder).flatMap(file => (file.includes('.test.') ? [] : Object.values<unknown>(require(join(folder, file))))),
  )
  .filter(isKind);
const flows = defaultExports<Tickets>(resolve('backend/world/flows')).filter(({ kind }) => kinds.includes(kind));
const ticketsOf = ({ list, told }: Tickets) => list(findUser('demo')!).map(({ record }) => told(record));

test('each kind has a button in a list', () => {
  const listed = [lists, outageLists, distributionLists, operationLists, workLists].flatMap(one => Object.values<unknown>(one).flat());
  expect(kinds.filter(kind => !listed.includes(kind)).map(({ kind }) => kind)).toEqual([]);
});

test('each kind that sends messages opens from the to-do list', () => {
  const screens = Object.assign({}, ...Object.values(workflowKinds).map(one => one.screens));
  const told = flows.filter(({ messageKind }) => messageKind);
  expect(told.filter(({ kind, code }) => screens[code] !== kind.route).map(({ kind }) => kind.kind)).toEqual([]);
});

test('each kind has its screen, and one for its draft', () => {
  const lacking = kinds.filter(({ route, draftRoute, steps }) =>
    [route, DRAFT in steps ? draftRoute : route].some(screen => !screen || !hasRoute(screen)),
  );
  expect(lacking.map(({ kind }) => kind)).toEqual([]);
});

/** Those that somebody has been sent. */
const waitingOf = (flow: Tickets) =>
  ticketsOf(flow).flatMap(record => {
    const code = stepAt(flow.kind, record.status);
    return code && code !== DRAFT ? [{ record, step: flow.kind.steps[code]! }] : [];
  });

test('each card says what a ticket is about, and whom it waits for', () => {
  const cards = flows.flatMap(flow =>
    waitingOf(flow).map(({ record, step }) => [flow.kind.kind, step.title, ...cardOf(flow.kind, record).lines].join('\n')),
  );
  expect(cards.length).toBeGreaterThan(flows.length);
  expect(cards.filter(card => /\n\n|[人：] ?$|暂无/m.test(card))).toEqual([]);
});

test('the lists give all that their cards show', async () => {
  backEnd.signIn();
  const lacking = flows.map(async flow => {
    const { kind } = flow;
    const whole = new Map(ticketsOf(flow).map(record => [record.uuid, record]));
    const rows = await call(listOf(kind), { start: 0, limit: 100, ...kind.listedWith });
    expect(rows.length).toBeGreaterThan(0);
    return rows.every(row => isEqual(cardOf(kind, row), cardOf(kind, whole.get(row.uuid)!))) ? [] : kind.kind;
  });
  expect((await Promise.all(lacking)).flat()).toEqual([]);
});

test('it is the turn of the one whom the card names', () => {
  const others = flows.flatMap(flow =>
    waitingOf(flow).flatMap(({ record, step: { named, title } }) => {
      const person = named && findUser(textOf(record[keyOf(flow.kind, `${named}_id`)]));
      return person && !flow.mayActOn(textOf(record.uuid), person) ? `${flow.kind.route}: ${title}` : [];
    }),
  );
  // These have always named another.
  expect([...new Set(others)].sort()).toEqual([
    'CircuitFirst: 线路许可',
    'PhotovoltaicSubstationFirst: 终结',
    'TransformSubstationFirstStandard: 终结',
    'TransformSubstationSecondStandard: 终结',
  ]);
});

test('a ticket has what its tabs show', () => {
  const blank = flows.flatMap(flow => {
    const { kind } = flow;
    const archived = ticketsOf(flow).filter(({ status }) => status === statusOf(kind, ARCHIVED));
    const names = (kind.tabs ?? []).flatMap(({ rows }) => rows.flatMap(row => (row.type === 'shown' ? row.name : [])));
    return names
      .filter(name => !archived.some(record => textOf({ ...record, ...kind.constants }[name])))
      .map(name => `${kind.kind}: ${name}`);
  });
  expect(blank).toEqual([]);
});

test('no demo ticket is finished before its work', () => {
  const early = flows.flatMap(flow => {
    const { kind } = flow;
    const times = (kind.steps.zj?.rows ?? []).flatMap(row => (row.type === 'time' ? row.name : []));
    const begins = keyOf(kind, `${kind.period}_kssj`);
    const isEarly = (record: TicketRecord) => times.some(name => textOf(record[name]) && textOf(record[name]) < textOf(record[begins]));
    return ticketsOf(flow).some(isEarly) ? kind.kind : [];
  });
  expect(early).toEqual([]);
});

const fieldsIn = (rows: readonly TicketRow[] = []) => rows.flatMap(row => ('name' in row && row.type !== 'images' ? row.name : []));

test('what is drafted can be read at the later steps', () => {
  const unread = flows.flatMap(({ kind: { kind, steps, tabs = [] } }) => {
    const read = tabs.flatMap(({ rows }) => fieldsIn(rows));
    const isRead = (name: string) => [name, `${name}_name`, `${name}Name`].some(field => read.includes(field));
    const drafted = steps[DRAFT]?.draftTabs ? fieldsIn(steps[DRAFT].rows) : [];
    return drafted.filter(name => !isRead(name)).map(name => `${kind}: ${name}`);
  });
  // The one is in the title, the other picks who is next, and the times are only on paper.
  expect(unread.sort()).toEqual(['倒闸(配网): taskNo', '变电一种: fp_time', '操作票: tjxkr', '线路一种: fp_time'].sort());
});

test('no step writes over what another has recorded', () => {
  const shared = flows.flatMap(({ kind: { kind, steps } }) => {
    const names = Object.values(steps).flatMap(({ rows }) => uniq(fieldsIn(rows)));
    return names.filter((name, at) => names.indexOf(name) < at).map(name => `${kind}: ${name}`);
  });
  // Whoever permits it may be picked anew.
  expect(shared).toEqual(['操作票: tjxkr']);
});

test('no two tickets have the same id', () => {
  const ids = flows.flatMap(flow => ticketsOf(flow).map(({ uuid }) => uuid));
  expect(ids.filter((id, at) => ids.indexOf(id) < at)).toEqual([]);
});
