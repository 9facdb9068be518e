import { createAction, type UnknownAction } from '@reduxjs/toolkit';

import { AuthSelector } from '~/core/login/auth';
import { currentLogin } from '~/core/login/loginToken';
import { readAfterWrites } from '~/core/state/afterWrite';
import type { RootState } from '~/core/store/AppStore';
import { createThunkAction, type LoadState } from '~/core/store/thunkAction';

import type { FaceRoot } from '../faceRoot';
import type { Id, StoredNode, TreeviewNodeContext, ValueMap } from '../vocabulary';

/** Sent as `loading`, and then with its payload or its `error`. */
export interface LoadAction<Meta, Payload> extends UnknownAction, LoadState {
  meta: Meta;
  payload?: Payload | null;
}

interface Load<Payload> {
  request: (state: RootState) => Promise<Payload | null>;
  isRunning?: (state: RootState) => boolean | undefined;
  /** Nobody waits for the outcome any more. */
  isOvertaken?: (state: RootState) => boolean;
}

function defineLoad<Meta, Payload>(type: string) {
  return {
    match: (action: UnknownAction): action is LoadAction<Meta, Payload> => action.type === type,
    run: (meta: Meta, { request, isRunning, isOvertaken }: Load<Payload>) =>
      createThunkAction(
        (_, getState, cancel) => {
          if (isRunning?.(getState())) throw cancel;
          return { type, meta };
        },
        async (getState, cancel) => {
          const login = currentLogin();
          const loading = readAfterWrites(
            () => getState().model.writes,
            async () => request(getState()),
          );
          const [outcome] = await Promise.allSettled([loading]);
          if (login !== currentLogin() || isOvertaken?.(getState())) throw cancel;
          return outcome.status === 'fulfilled' ? { payload: outcome.value } : { error: outcome.reason };
        },
      ),
  };
}

export function userNoOf(state: RootState) {
  const userNo = AuthSelector.user(state)?.userNo;
  if (!userNo) throw new Error('Nobody is signed in');
  return userNo;
}

export interface Level {
  indexs: string[];
  nodes: StoredNode[];
}

export const viewLoad = defineLoad<{ className: string }, FaceRoot>('MODEL_VIEW_LOAD');
export const nodeLoad = defineLoad<{ treeviewName: string; parent?: string }, Level>('MODEL_NODE_LOAD');
export const entityLoad = defineLoad<{ className?: string; entityId?: Id }, ValueMap>('MODEL_ENTITY_LOAD');
export const contextLoad = defineLoad<{ treeviewNodeId: Id }, TreeviewNodeContext>('MODEL_NODE_CONTEXT_LOAD');
export const initialLoad = defineLoad<{ key: string }, ValueMap>('MODEL_ENTITY_INITIAL');

/** As `createAction`, for actions that carry no `payload`. */
function defineAction<Args extends unknown[], Fields extends object>(type: string, fieldsOf: (...args: Args) => Fields) {
  const match = (action: { type: string }): action is UnknownAction & Fields => action.type === type;
  return Object.assign((...args: Args): UnknownAction => ({ type, ...fieldsOf(...args) }), { match });
}

type ClassName = string | undefined;

export const modelNodeRemoved = defineAction('MODEL_NODE_REMOVED', (treeviewName: string, node: StoredNode) => ({
  meta: { treeviewName, node },
}));

export const modelEntityCreated = defineAction(
  'MODEL_ENTITY_CREATED',
  (className: ClassName, entityId: Id, parentClassName: ClassName, parentEntityId: Id | undefined, paylod: ValueMap) => ({
    meta: { className, entityId, parentClassName, parentEntityId },
    paylod,
  }),
);

export const modelEntityModified = defineAction('MODEL_ENTITY_MODIFIED', (className: ClassName, entityId: Id, paylod: ValueMap) => ({
  meta: { className, entityId },
  paylod,
}));

/** Something may have changed, on a level that is being read again. */
export const modelOutdated = createAction('MODEL_OUTDATED');

/** Something may have changed under this entity. */
export const modelLevelOutdated = defineAction('MODEL_LEVEL_OUTDATED', (parentClassName: ClassName, parentEntityId: Id | undefined) => ({
  meta: { parentClassName, parentEntityId },
}));

export const copyModelEntity = createAction('MODEL_ENTITY_COPY', (className: ClassName, entityId: Id, name?: string) => ({
  payload: { className, entityId, name },
}));
