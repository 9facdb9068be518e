import type { RootState } from '~/core/store/AppStore';
import type { LoadState } from '~/core/store/thunkAction';

import { initialModelEntity, initialModelEntityModify, initialModelEntityPaste, loadModelEntity } from '../state/loaders';
import { ModelSelector } from '../state/ModelSelector';
import { getEntityName, type EntityRequest, type ValueMap } from '../vocabulary';

export interface EditorParams extends EntityRequest {
  /** For the title, where the store does not know it. */
  sourceEntityName?: string;
  classDesc?: string;
}

interface Mode {
  values: (state: RootState, request: EntityRequest) => ValueMap | undefined;
  loadState: (state: RootState, request: EntityRequest) => LoadState | undefined;
  loader: typeof loadModelEntity;
  title: (state: RootState, params: EditorParams) => string;
  /** What saving is called. */
  operation?: (params: EditorParams, values: ValueMap) => string;
}

const inSlot: Pick<Mode, 'values' | 'loadState'> = {
  values: (state, request) => ModelSelector.entityInitial(state, request)?.value,
  loadState: (state, request) => ModelSelector.entityInitial(state, request)?.asnycState,
};

const read: Mode = {
  values: (state, { className, entityId }) => ModelSelector.entity(state, className, entityId),
  loadState: (state, { className, entityId }) => ModelSelector.entityAsyncState(state, className, entityId),
  loader: loadModelEntity,
  title: (state, { className, entityId }) => ModelSelector.entityName(state, className, entityId) ?? '',
};

export const modes = {
  read,
  modify: {
    values: (state, request) => inSlot.values(state, request) ?? read.values(state, request),
    loadState: inSlot.loadState,
    loader: initialModelEntityModify,
    title: read.title,
    operation: (_, values) => (getEntityName(values) ? `修改【${getEntityName(values)}】` : '修改'),
  },
  new: {
    ...inSlot,
    loader: initialModelEntity,
    title: (_, { classDesc }) => `新增${classDesc || '设备'}`,
    operation: ({ classDesc }) => `新增${classDesc ?? ''}`,
  },
  paste: {
    ...inSlot,
    loader: initialModelEntityPaste,
    title(state, { className, classDesc, sourceEntityId, sourceEntityName }) {
      const name = ModelSelector.entityName(state, className, sourceEntityId) || sourceEntityName;
      return name ? `粘贴【${name}】` : `粘贴${classDesc || '设备'}`;
    },
    operation: ({ classDesc }) => `粘贴${classDesc ?? ''}`,
  },
} satisfies Record<string, Mode>;

export function modeOf({ entityId, sourceEntityId }: EntityRequest, editing: boolean | undefined): keyof typeof modes {
  if (entityId) return editing ? 'modify' : 'read';
  return sourceEntityId ? 'paste' : 'new';
}
