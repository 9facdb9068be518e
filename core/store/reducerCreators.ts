import type { Reducer, UnknownAction } from '@reduxjs/toolkit';

import { pathUnion, pathUpdate } from '~/core/tools/path';

import type { ActionSet } from './actionSet';
import { appendPage, createRequestState, mergeRequestState, type PageAction, type RequestAction, type RequestState } from './requestState';

type Key = string | number;
type Fields = Record<string, unknown>;

interface KeyOptions {
  /** The key of a record, or of an action that carries it; the field `uuid` unless given. */
  keyMap?: (item: Fields) => Key;
}

interface RecordOptions<Item> extends KeyOptions {
  parser?: (record: Fields) => Item;
}

const uuidOf = (item: Fields) => item.uuid as Key;
const asItIs = (record: Fields): unknown => record;

/** Reduces the request state of a load whose actions are an action-type set. */
export const createRequestReducer =
  ({ PENDING, SUCCESS, ERROR }: ActionSet): Reducer<RequestState, RequestAction> =>
  (state = {}, action) => {
    switch (action.type) {
      case PENDING:
        return { ...state, isRequesting: true };
      case SUCCESS:
        return createRequestState({});
      case ERROR:
        return { ...state, ...createRequestState({ error: action.error || true }) };
      default:
        return state;
    }
  };

export interface PagingDetailState<Item> {
  list: { value: Key[]; load: RequestState; noMore: boolean };
  detail: Record<Key, { value?: Item; load?: RequestState }>;
}

type PagingDetailAction = PageAction<Fields> & { record?: Fields };

/** Keeps a paged list as keys, and the records, which their details also update, by key. */
export const createPagingDetailReducer = <Item = Fields>(
  listType: string,
  detailType: string,
  {
    initState = { list: { value: [], load: {}, noMore: false }, detail: {} },
    keyMap = uuidOf,
    parser = asItIs as (record: Fields) => Item,
  }: RecordOptions<Item> & { initState?: PagingDetailState<Item> } = {},
): Reducer<PagingDetailState<Item>, PagingDetailAction> => {
  const reduceList = (state: PagingDetailState<Item>, action: PagingDetailAction) => {
    const list = { ...state.list, load: mergeRequestState(action)(state.list.load) };
    const { records, start, limit = 0 } = action;
    const value = records && appendPage(state.list.value, start, records.map(keyMap));
    if (!records || !value) return { ...state, list };
    const detail = { ...state.detail };
    for (const record of records) detail[keyMap(record)] = { value: parser(record) };
    return { list: { ...list, value, noMore: records.length < limit }, detail };
  };

  const reduceDetail = (state: PagingDetailState<Item>, action: PagingDetailAction) => {
    const key = keyMap(action);
    const entry = { ...state.detail[key], load: mergeRequestState(action)(state.detail[key]?.load) };
    if (action.record) entry.value = parser(action.record);
    return { ...state, detail: { ...state.detail, [key]: entry } };
  };

  return (state = initState, action) => {
    if (action.type === listType) return reduceList(state, action);
    return action.type === detailType ? reduceDetail(state, action) : state;
  };
};

const mergeFields = (fields: Fields) => (old: unknown) => ({ ...(old as Fields), ...fields });

/** Keeps records that are asked for by one key and may answer under another. */
export const createOptionReducerCreator =
  (base: string) =>
  <Item = Fields>(type: string, subPath: string | undefined, { keyMap = uuidOf, parser }: RecordOptions<Item>) =>
  <State>(state: State, action: RequestAction & { record?: Fields }): State => {
    if (action.type !== type) return state;
    const asked = keyMap(action);
    const next = pathUpdate(state, pathUnion(base, asked, subPath), mergeRequestState(action));
    if (!action.record) return next;
    const own = keyMap(action.record);
    const value = parser ? parser(action.record) : action.record;
    const kept = pathUpdate(next, pathUnion(base, own), mergeFields({ value, modified: false, load: createRequestState(action) }));
    return own === asked ? kept : pathUpdate(kept, pathUnion(base, asked), mergeFields({ pointTo: own }));
  };

/** Lays a changed, unsaved record over the one that is kept. */
export const createModifyReducerCreator =
  (base: string) =>
  (type: string, { keyMap = uuidOf }: KeyOptions = {}) =>
  <State>(state: State, action: UnknownAction): State =>
    action.type === type
      ? pathUpdate(state, pathUnion(base, keyMap(action)), mergeFields({ value: action.record, modified: true }))
      : state;

/** One reducer that applies the given ones in turn. */
export const reduce =
  <State, Action>(...reducers: ((state: State, action: Action) => State)[]) =>
  (state: State, action: Action) =>
    reducers.reduce((next, reducer) => reducer(next, action), state);

/** A map whose entries the reducer keeps, each by the key that its actions carry. */
export const applyKey =
  <State>(reducer: Reducer<State>, keyOf: (action: UnknownAction) => Key | undefined): Reducer<Record<Key, State>> =>
  (state = {}, action) => {
    const key = keyOf(action);
    if (!key) return state;
    const entry = reducer(state[key], action);
    return entry === state[key] ? state : { ...state, [key]: entry };
  };

/** The reducer with an initial state, to which it returns at sign-out or when the given test holds. */
export const applyInitState =
  <State>(
    reducer: (state: State, action: UnknownAction) => State,
    initial: State,
    isReset = (action: UnknownAction) => action.type === 'auth/logout',
  ): Reducer<State> =>
  (state = initial, action) =>
    isReset(action) ? initial : reducer(state, action);

/** The reducer for the accepted actions only. */
export const applyActionMatcher =
  <State>(reducer: (state: State, action: UnknownAction) => State, accepts: (action: UnknownAction) => boolean) =>
  (state: State, action: UnknownAction) =>
    accepts(action) ? reducer(state, action) : state;
