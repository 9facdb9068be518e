import { createAction, type UnknownAction } from '@reduxjs/toolkit';
import { keyBy } from 'es-toolkit';

import { rowCountOf, withRowCount } from '~/core/api/rowCount';
import type { RootState } from '~/core/store/AppStore';
import { byId } from '~/core/tools/byId';
import { nonNullableObject } from '~/core/tools/nonNullableObject';

export interface Entry<Item> {
  record: Item;
  /** It came from a load of the record or from a write, not only from a list. */
  full: boolean;
}

/** By partition, then by the records' keys. */
export type RecordTableState<Item, Partition extends string = string> = Partial<Record<Partition, Record<string, Entry<Item>>>>;

/** What a list keeps of its row: the key under which it lies on a shelf, or a row itself that has none. */
export type Listed<Item> = string | Item;

/** One partition, as lists and the screen of a record read and fill it. */
export interface Shelf<Item> {
  read: (state: RootState, key: string) => Entry<Item> | undefined;
  put: (record: Item) => UnknownAction;
  putRows: (rows: readonly Item[]) => UnknownAction;
  keyOf: (record: Item) => string;
  /** They still tell how many rows the reply had. */
  listed: (rows: readonly Item[]) => Listed<Item>[];
  /** As they now stand, and each once: a record that is filed between two pages pushes a row of the first into the second. */
  recordsOf: (state: RootState, listed: readonly Listed<Item>[]) => Item[];
}

interface RecordTableOptions<Item, Partition extends string> {
  /** Begins the types of its actions. */
  name: string;
  /** Where the feature has put the reducer. */
  select: (state: RootState) => RecordTableState<Item, Partition>;
  /**
   * What a list's row does to the entry of its record. Merged, it wins for the fields that it fills, since it may lack what only
   * the record itself has; and the entry stays full unless the record has moved on to another step. `whole` is for a list that
   * brings full records.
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
    const record = { ...held.record, ...(held.full ? nonNullableObject(row) : row) };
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
    const entries = data.filter(keyOf).map(row => withRow(row, state[type]?.[keyOf(row)]));
    return withEntries(state, type, entries);
  }

  const shelf = (type: Partition): Shelf<Item> => {
    const read = (state: RootState, key: string) => select(state)[type]?.[key];
    return {
      read,
      put: record => detail(type, record),
      putRows: page => list(type, page),
      keyOf,
      listed: page =>
        withRowCount(
          page.map(row => keyOf(row) || row),
          rowCountOf(page),
        ),
      recordsOf: (state, listed) => [...new Set(listed)].flatMap(one => (typeof one === 'string' ? (read(state, one)?.record ?? []) : one)),
    };
  };

  return { reducer, list, detail, shelf };
}
