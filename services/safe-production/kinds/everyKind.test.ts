import { existsSync, readdirSync } from 'node:fs';
import { join, resolve } from 'node:path';

import { defaultExports } from '~/backend/defaultExports';
import { findUser } from '~/backend/world/organisations';
import type { Tickets } from '~/backend/world/tickets/defineTickets';
import { cardOf } from '~/core/ticket/model/cardOf';
import { DRAFT, stepAt } from '~/core/ticket/model/names';
import type { TicketKind } from '~/core/ticket/model/TicketKind';
import * as outageLists from '~/services/power-start-stop/PowerStartStopList';
import * as distributionLists from '~/services/safe-production-standard/distributionLists';
import * as operationLists from '~/services/safe-production-standard/OperationDemandList';
import * as workLists from '~/services/safe-production-standard/WorkDemandList';
import { workflowKinds } from '~/services/workflow/workflowKinds';

import * as lists from '../ticketLists';

jest.mock('~/core/ticket/list/createTicketList', () => ({ createTicketList: ({ kinds }: { kinds: unknown }) => kinds }));

// What a new kind could silently lack. Each failure names the kinds.

const isKind = (exported: unknown): exported is TicketKind => typeof exported === 'object' && exported !== null && 'steps' in exported;
const kinds = readdirSync('services')
  .map(feature => resolve('services', feature, 'kinds'))
  .filter(existsSync)
  .flatMap(folder =>
    readdirSync(folder).flatMap(file => (file.includes('.test.') ? [] : Object.values<unknown>(require(join(folder, file))))),
  )
  .filter(isKind);
const flows = defaultExports<Tickets>(resolve('backend/world/flows')).filter(({ kind }) => kinds.includes(kind));

test('each kind has a button in a list', () => {
  const listed = [lists, outageLists, distributionLists, operationLists, workLists].flatMap(one => Object.values<unknown>(one).flat());
  expect(kinds.filter(kind => !listed.includes(kind)).map(({ kind }) => kind)).toEqual([]);
});

test('each kind that sends messages opens from the to-do list', () => {
  const screens = Object.assign({}, ...Object.values(workflowKinds).map(one => one.screens));
  const told = flows.filter(({ messageKind }) => messageKind);
  expect(told.filter(({ kind, code }) => screens[code] !== kind.route).map(({ kind }) => kind.kind)).toEqual([]);
});

test('each card says what a ticket is about, and whom it waits for', () => {
  const cards = flows.flatMap(({ kind, list, told }) =>
    list(findUser('demo')!)
      .filter(({ record }) => ![DRAFT, undefined].includes(stepAt(kind, record.status)))
      .map(({ record }) => [kind.kind, record.statusName, ...cardOf(kind, told(record)).lines].join('\n')),
  );
  expect(cards.length).toBeGreaterThan(flows.length);
  expect(cards.filter(card => /\n\n|[人：] ?$|暂无/m.test(card))).toEqual([]);
});
