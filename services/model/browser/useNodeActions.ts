import { call as run, select, take } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import { confirm } from '~/core/device/confirm';
import { UnknownOutcomeError } from '~/core/errors/errors';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { useNavigation } from '~/core/navigation/navigation';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useAppDispatch } from '~/core/store/hooks';
import { putThunk, useSagaTask } from '~/core/store/tasks';

import { removeEntity } from '../endpoints';
import { modelNodeRemoved } from '../state/actions';
import { loadTreeviewNodeContext } from '../state/loaders';
import { loadLevelOf } from '../state/loadModelNodes';
import { ModelSelector } from '../state/ModelSelector';
import type { StoredNode } from '../vocabulary';

/** The user's rights at a node, loaded if need be; nothing when that fails. */
function* getNodeContext(treeviewNodeId: StoredNode['treeviewNodeId']) {
  const stored = yield* select(ModelSelector.treeviewNodeContext, treeviewNodeId);
  if (stored || !treeviewNodeId) return stored;
  yield* putThunk(loadTreeviewNodeContext(treeviewNodeId));
  // That load does nothing where another one is running.
  while (yield* select(ModelSelector.isTreeviewNodeContextLoading, treeviewNodeId)) yield* take('*');
  return yield* select(ModelSelector.treeviewNodeContext, treeviewNodeId);
}

/** What can be done with the entity of a row. Each first learns the user's rights. */
export function useNodeActions(treeviewName: string, node: StoredNode) {
  const { name, className, entityId, treeviewNodeId } = node;
  const dispatch = useAppDispatch();
  const navigation = useNavigation();
  const task = useSagaTask();

  function* open() {
    const context = yield* getNodeContext(treeviewNodeId);
    if (treeviewNodeId && !context) return;
    if (context && !context.readEnabled && !context.modifyEnabled) Messager.warn('暂无权限');
    else if (navigation.isFocused()) navigation.navigate('ModelEntity', { className, entityId, editable: !!context?.modifyEnabled });
  }

  // No task: a row that is scrolled away must still leave the tree.
  const [removeNow, isRemoving] = useOneAtATime(async () => {
    try {
      await call(removeEntity, { className, devId: entityId });
      dispatch(modelNodeRemoved(treeviewName, node));
    } catch (error) {
      const isUnknown = error instanceof UnknownOutcomeError;
      notifyError(error, isUnknown ? `删除设备【${name}】失败` : {});
      if (isUnknown) await dispatch(loadLevelOf(treeviewName, node));
    }
  });

  function* askAndRemove() {
    const context = yield* getNodeContext(treeviewNodeId);
    if (!context) return;
    if (!context.removeEnabled) return void Messager.warn('没有权限删除该设备');
    const question = {
      title: '提醒',
      message: `是否确定删除设备【${name}】`,
      yes: '确定',
      style: 'destructive',
    } as const;
    if (yield* run(confirm, question)) void removeNow();
  }
  const [remove] = useOneAtATime(() => task.run(askAndRemove).toPromise());

  return {
    isRemoving,
    open: () => void task.run(open),
    remove: () => void remove(),
    prepare: () => void (task.isRunning() || task.run(getNodeContext, treeviewNodeId)),
  };
}
