import {
  type AsyncThunkOptions,
  type AsyncThunkPayloadCreator,
  createAsyncThunk,
  createReducer,
  isAsyncThunkAction,
  isRejected,
} from '@reduxjs/toolkit';

import { LOGIN_OVER } from '~/core/errors/errors';
import { getPrettyErrorMessage } from '~/core/errors/errorWording';
import { onLoginChange } from '~/core/login/loginToken';

import type { AppDispatch, RootState } from './AppStore';

/** What remains of an error that a thunk failed with. */
export interface SerializedAppError {
  name?: string;
  message?: string;
  stack?: string;
  code?: string;
  /** For the user. */
  prettyMessage?: string;
}

const FIELDS = ['name', 'message', 'stack', 'code', 'prettyMessage'] as const;

function serializeError(error: unknown): SerializedAppError {
  if (typeof error !== 'object' || error === null) return { message: String(error) };
  const thrown = error as Record<string, unknown>;
  const texts = FIELDS.flatMap(field => (typeof thrown[field] === 'string' ? [[field, thrown[field]]] : []));
  return { prettyMessage: getPrettyErrorMessage(error), ...Object.fromEntries(texts) };
}

interface AppThunkConfig {
  state: RootState;
  dispatch: AppDispatch;
  serializedErrorType: SerializedAppError;
}

/**
 * An async thunk of this store. Its `error` can be shown with `notifyError`.
 * It ends with the login under which it was called: what one user asked for must not reach the next.
 */
export const createAppAsyncThunk = <Result, Arg = void>(
  type: string,
  load: AsyncThunkPayloadCreator<Result, Arg, AppThunkConfig>,
  options?: AsyncThunkOptions<Arg, AppThunkConfig>,
) =>
  createAsyncThunk<Result, Arg, AppThunkConfig>(
    type,
    (async (arg, api) => {
      const forget = onLoginChange(() => api.abort(LOGIN_OVER));
      try {
        return await load(arg, api);
      } finally {
        forget();
      }
    }) as typeof load,
    { ...options, serializeError } as AsyncThunkOptions<Arg, AppThunkConfig>,
  );

interface RequestRecord {
  status: 'pending' | 'fulfilled' | 'rejected';
  /** While pending only: it may hold a password. */
  arg?: unknown;
  rejectedValue?: unknown;
  condition?: boolean;
  aborted?: boolean;
  error?: unknown;
}

interface ActionRecord {
  requests: Record<string, RequestRecord>;
  lastRequestId: string;
  pendingRequestIds: string[];
}

const initialState = { actions: {} as Record<string, ActionRecord> };

declare module '~/core/store/AppStore' {
  interface RootState {
    async2: typeof initialState;
  }
}

/** Follows every async thunk: its pending requests, and the one that ended last. */
export const async2 = createReducer(initialState, builder =>
  builder.addMatcher(isAsyncThunkAction, ({ actions }, action) => {
    const { requestId, requestStatus: status, arg } = action.meta;
    const record = (actions[action.type.replace(/\/(pending|fulfilled|rejected)$/, '')] ??= {
      requests: {},
      lastRequestId: requestId,
      pendingRequestIds: [],
    });
    record.lastRequestId = requestId;
    if (status === 'pending') {
      record.requests[requestId] = { status, arg };
      record.pendingRequestIds.push(requestId);
      return;
    }
    record.pendingRequestIds = record.pendingRequestIds.filter(id => id !== requestId);
    const pending = record.pendingRequestIds.map(id => [id, record.requests[id]!]);
    record.requests = { ...Object.fromEntries(pending), [requestId]: { status } };
    if (isRejected(action)) {
      const { condition, aborted } = action.meta;
      Object.assign(record.requests[requestId]!, { rejectedValue: action.payload, condition, aborted, error: action.error });
    }
  }),
);

export const AsyncSelectors = {
  /** Whether a call of the thunk runs, or one with this argument, or with one that the filter accepts. */
  isActionPending<Arg>(
    { async2: { actions } }: Pick<RootState, 'async2'>,
    thunk: string | { typePrefix: string },
    filter?: Arg | ((arg: Arg) => boolean),
  ) {
    const record = actions[typeof thunk === 'string' ? thunk : thunk.typePrefix];
    const passes = (arg: unknown) => {
      if (filter === undefined) return true;
      return typeof filter === 'function' ? (filter as (arg: unknown) => boolean)(arg) : arg === filter;
    };
    return record?.pendingRequestIds.some(id => passes(record.requests[id]?.arg)) ?? false;
  },
  /** Why the latest call of the thunk has failed. */
  latestError({ async2: { actions } }: Pick<RootState, 'async2'>, { typePrefix }: { typePrefix: string }) {
    const record = actions[typePrefix];
    return record?.requests[record.lastRequestId]?.error;
  },
};
