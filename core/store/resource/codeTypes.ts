/*
 * Loads event types per organisation and code lists per code type, and holds the functions that
 * write the replies into the slice. Codes are loaded on demand: `codeInvalid` names the types to
 * fetch, `loadCode` asks for just those, and `keepCodes` takes them off the list once a reply is
 * stored. The `keep` and `mark` functions assign to the state they are given, so they need a draft
 * or another state that may be changed.
 */
import { byId } from '~/core/tools/byId';

import type { AppDispatch, RootState } from '../AppStore';
import { mergeRequestState, type RequestAction, type RequestState } from '../requestState';
import { loadPart, ownOrgNo, recordsIn } from './archive';

export interface CodeItem {
  value: string;
  name: string;
  orderNo?: number;
  content1?: string;
  content2?: string;
  content3?: string;
  content4?: string;
  content5?: string;
  orgNo?: string;
  indexKey?: string;
}

interface CodeRecord extends Omit<CodeItem, 'orderNo'> {
  dispSn?: number;
}

export const codeState = {
  eventType: byId<unknown[]>(),
  eventTypeLoad: byId<RequestState>(),
  code: byId<CodeItem[]>(),
  /** Code types to load again. */
  codeInvalid: ['EventLevel'],
  codeLoad: {} as RequestState,
};

export const LOAD_EVENT_TYPE_LIST = 'LOAD_EVENT_TYPE_LIST';
export const CODE_INVALID = 'CODE_INVALID';
export const LOAD_CODE = 'LOAD_CODE';

export const loadEventTypeList = () => (dispatch: AppDispatch, getState: () => RootState) => {
  const orgNo = ownOrgNo(getState());
  if (!orgNo) return undefined;
  return dispatch(loadPart({ type: LOAD_EVENT_TYPE_LIST, orgNo }, 'getEventTypeList', {}, `eventTypeLoad.${orgNo}`));
};

export const codeInvalid = (...codeType: string[]) => ({ type: CODE_INVALID, codeType });

/** Loads the codes that have become invalid. */
export const loadCode = () => (dispatch: AppDispatch, getState: () => RootState) => {
  // The same list goes out as the parameter and on the action, so the reducer can tell which types
  // were asked for. An empty list sends no request.
  const codeType = [...getState().resource.codeInvalid];
  return codeType.length ? dispatch(loadPart({ type: LOAD_CODE, codeType }, 'getCodeList', codeType, 'codeLoad')) : undefined;
};

type State = typeof codeState;

export function keepEventTypes(state: State, action: RequestAction & { orgNo: string }) {
  const { orgNo, records } = action;
  state.eventTypeLoad[orgNo] = mergeRequestState(action)(state.eventTypeLoad[orgNo]);
  // A start or a failure brings no records and leaves the earlier list in place.
  if (records) state.eventType[orgNo] = recordsIn<{ eventtype: unknown }>(records).map(({ eventtype }) => eventtype);
}

export function markCodesInvalid(state: State, { codeType }: ReturnType<typeof codeInvalid>) {
  // The set drops repeats: `['EventLevel']` marked with `EventLevel` and `X` becomes
  // `['EventLevel', 'X']`.
  state.codeInvalid = [...new Set([...state.codeInvalid, ...codeType])];
}

const toItem = (record: CodeRecord): CodeItem => {
  // Naming each field keeps anything else in the reply out of the store.
  const { value, name, dispSn: orderNo, content1, content2, content3, content4, content5, orgNo, indexKey } = record;
  return { value, name, orderNo, content1, content2, content3, content4, content5, orgNo, indexKey };
};

export function keepCodes(state: State, action: RequestAction & { codeType: string[]; record?: Record<string, unknown> }) {
  const { codeType, record } = action;
  state.codeLoad = mergeRequestState(action)(state.codeLoad);
  // Without a record the types stay invalid, so after a failure the next `loadCode` asks for them
  // again.
  if (!record) return;

  for (const [type, items] of Object.entries(record)) {
    // Items without an order number count as 0: orders 2, none, 1 end up as none, 1, 2.
    state.code[type] = recordsIn<CodeRecord>(items)
      .map(toItem)
      .sort((a, b) => (a.orderNo ?? 0) - (b.orderNo ?? 0));
  }
  // Removes the types asked for, not those answered, so a type the reply leaves out is not
  // requested again. Types marked while the load ran and not part of it remain.
  state.codeInvalid = state.codeInvalid.filter(type => !codeType.includes(type));
}
