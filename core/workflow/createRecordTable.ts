import { createAction, type UnknownAction } from '@reduxjs/toolkit';
import { keyBy } from 'es-toolkit';

import type { RootState } from '~/core/store/AppStore';
import { byId } from '~/core/tools/byId';

export interface Entry<Item> {
  record: Item;
  /** It came from a load of the record or from a write, not only from a list. */
  full: boolean;
}

/** By partition, then by the records' keys. */
export type RecordTableState<Item, Partition extends string = string> = Partial<Record<Partition, Record<string, Entry<Item>>>>;

/** One partition, as lists and the screen of a record read and fill it. */
export interface Shelf<Item> {
  read: (state: RootState, key: string) => Entry<Item> | undefined;
  put: (record: Item) => UnknownAction;
  putRows: (rows: readonly Item[]) => UnknownAction;
  keyOf: (record: Item) => string;
}

interface RecordTableOptions<Item, Partition extends string> {
  /** Begins the types of its actions. */
  name: string;
  /** Where the feature has put the reducer. */
  select: (state: RootState) => RecordTableState<Item, Partition>;
  /**
   * What a list's row does to the entry of its record. Merged, it wins for the fields it carries, and the entry stays full
   * unless the record has moved on to another step. `whole` is for a list that brings full records.
   */
  rows?: 'merge' | 'replace' | 'whole';
  keyOf?: (record: Item) => string;
}

/** The records that lists and screens have loaded, as part of a feature's slice. */
export function createRecordTable<Item extends { uuid?: string | null; status?: unknown }, Partition extends string = string>({
  name,
  select,
  rows = 'merge',
  keyOf = ({ uuid }) => uuid ?? '',
}: RecordTableOptions<Item, Partition>) {
  const list = createAction(`${name}/list`, (type: Partition, data: readonly Item[]) => ({ payload: { type, data } }));
  const detail = createAction(`${name}/detail`, (type: Partition, data: Item) => ({ payload: { type, data } }));

  const withRow = (row: Item, held?: Entry<Item>): Entry<Item> => {
    if (rows !== 'merge' || !held) return { record: row, full: rows === 'whole' };
    const record = { ...held.record, ...row };
    return { record, full: held.full && record.status === held.record.status };
  };

  type State = RecordTableState<Item, Partition>;
  const withEntries = (state: State, type: Partition, entries: readonly Entry<Item>[]): State => ({
    ...state,
    [type]: Object.assign(
      byId<Entry<Item>>(),
      state[type],
      keyBy(entries, ({ record }) => keyOf(record)),
    ),
  });

  function reducer(state: State = {}, action: UnknownAction): State {
    if (detail.match(action)) return withEntries(state, action.payload.type, [{ record: action.payload.data, full: true }]);
    if (!list.match(action)) return state;
    const { type, data } = action.payload;
    const entries = data.map(row => withRow(row, state[type]?.[keyOf(row)]));
    return withEntries(state, type, entries);
  }

  return {
    reducer,
    list,
    detail,
    shelf: (type: Partition): Shelf<Item> => ({
      read: (state, key) => select(state)[type]?.[key],
      put: record => detail(type, record),
      putRows: page => list(type, page),
      keyOf,
    }),
  };
}
