import { combineReducers, createAction, createReducer } from '@reduxjs/toolkit';

import { rowCountOf } from '~/core/api/rowCount';
import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';
import { createRecordTable, type Listed, type RecordTableState, type Shelf } from '~/core/workflow/createRecordTable';
import { createCountLoad, type Count } from '~/services/registry/count';

import { getPatrolTaskCount } from './getPatrolTaskCount';
import type { PatrolTaskRecord } from './records';

type SafetyKey = 'safeProduction' | 'safeProductionStandard';
export type PatrolStateKey = 'distribution' | SafetyKey;

interface HeldList {
  list: Listed<PatrolTaskRecord>[];
  /** The code of the type that they are of; the empty text for all. */
  listFilter: string;
  /** That of the latest load. */
  askedFilter?: string;
  /** Counts the loads of the first page; the others go on from the latest. */
  turn: number;
  /** The latest of which a page has come. */
  arrived: number;
  /** How often one of its tasks was written, or may have been: a load that was on its way then asks again. */
  writes: number;
  /** Where the next page starts: past the list's end, if the server has repeated rows or some can't be used. */
  next: number;
  noMore?: boolean;
  /** How often all had been read anew after a pause when its first page was asked for. */
  catchUps?: number;
}

interface PatrolState {
  /** Of the current distribution tasks; none before it was loaded. */
  count: Count | null;
  lists: Record<PatrolStateKey, HeldList>;
  distribution: RecordTableState<PatrolTaskRecord, 'distribution'>;
  safety: RecordTableState<PatrolTaskRecord, SafetyKey>;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    patrol: PatrolState;
  }
}

export const loadPatrolCount = createCountLoad<void>('patrol/loadPatrolCount', getPatrolTaskCount);

export interface ListLoad {
  stateKey: PatrolStateKey;
  filter: string;
  start: number;
  limit: number;
}

export const askPatrolList = createAction<ListLoad>('patrol/askPatrolList');
export const patrolWritten = createAction<PatrolStateKey>('patrol/written');
export const receivePatrolList = createAction<ListLoad & { turn: number; catchUps: number; page: Listed<PatrolTaskRecord>[] }>(
  'patrol/receivePatrolList',
);

export const PatrolSelector = {
  list: ({ patrol }: RootState, key: PatrolStateKey) => patrol.lists[key],
  taskCount: ({ patrol }: RootState) => patrol.count ?? undefined,
};

const distribution = createRecordTable<PatrolTaskRecord, 'distribution'>({
  name: 'patrol/distribution',
  select: ({ patrol }) => patrol.distribution,
  rows: 'replace',
});
const safety = createRecordTable<PatrolTaskRecord, SafetyKey>({
  name: 'patrol/safety',
  select: ({ patrol }) => patrol.safety,
  rows: 'whole',
});

export const patrolShelves: Record<PatrolStateKey, Shelf<PatrolTaskRecord>> = {
  distribution: distribution.shelf('distribution'),
  safeProduction: safety.shelf('safeProduction'),
  safeProductionStandard: safety.shelf('safeProductionStandard'),
};

const unloaded: HeldList = { list: [], listFilter: '', turn: 0, arrived: 0, writes: 0, next: 0 };

const lists = createReducer({ distribution: unloaded, safeProduction: unloaded, safeProductionStandard: unloaded }, builder =>
  builder
    .addCase(patrolWritten, (state, { payload }) => void (state[payload].writes += 1))
    .addCase(askPatrolList, (state, { payload: { stateKey, filter, start } }) => {
      state[stateKey].askedFilter = filter;
      if (start === 0) state[stateKey].turn += 1;
    })
    .addCase(receivePatrolList, (state, { payload: { stateKey, filter, start, limit, turn, catchUps, page } }) => {
      const held = state[stateKey];
      if (filter !== held.askedFilter || turn < held.arrived || (start > 0 && filter !== held.listFilter)) return;
      held.arrived = turn;
      if (start === 0) held.catchUps = catchUps;
      held.list = [...new Set([...held.list.slice(0, start), ...page])];
      held.listFilter = filter;
      held.next = start + rowCountOf(page);
      held.noMore = rowCountOf(page) < limit;
    }),
);

const count = createReducer<Count | null>(null, builder => builder.addCase(loadPatrolCount.fulfilled, (_, { payload }) => payload));

export const patrolReducer = resetReducer(combineReducers({ count, lists, distribution: distribution.reducer, safety: safety.reducer }));

export const patrolModule: ReduxModule = { namespace: 'patrol', reducer: patrolReducer, ofUser: true };
