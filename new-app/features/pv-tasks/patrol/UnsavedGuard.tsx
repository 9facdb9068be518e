import { useIsFocused, useNavigation } from 'expo-router';
import { usePreventRemove, type NavigationAction } from 'expo-router/react-navigation';
import { useState, useSyncExternalStore } from 'react';

import { call } from '~/core/api/call';
import { useBrowserBack } from '~/core/device/useBrowserBack';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { useSureWrite } from '~/core/state/useSureWrite';
import { useFunc } from '~/core/tools/reactHooks';
import * as Dialog from '~/core/ui/Dialog';
import { Text } from '~/core/ui/Text';
import { holdsChanges } from '~/core/workflow/holds';

import type { OpenOrder } from '../order/OrderKind';
import { getPVPatrolTask, getPVPatrolTaskErrorEntries, patchPVPatrolTask } from './endpoints';
import { formatPVPatrolTaskFormValues, parsePVPatrolTaskFormValues, savedFindings, type PVPatrolTaskValues } from './record';

/** Whether the service holds a patrol as it was saved. */
async function isSaved(uuid: string, values: PVPatrolTaskValues, record: PVPatrolTaskValues = {}) {
  const [task, items] = await Promise.all([call(getPVPatrolTask, uuid), call(getPVPatrolTaskErrorEntries, uuid)]);
  const asSaved = (patrol: PVPatrolTaskValues) => ({ ...patrol, errorDevMap: savedFindings(patrol) });
  return holdsChanges(asSaved(parsePVPatrolTaskFormValues(task, items)), asSaved(values), { record: asSaved(record) });
}

/** Holds back whoever leaves the screen with unsaved changes, and offers to save them. */
export function UnsavedGuard({ order: { kind, uuid, record, form, follow } }: { order: OpenOrder<PVPatrolTaskValues> }) {
  const navigation = useNavigation();
  const isDirty = useSyncExternalStore(form.subscribe, () => form.getState().dirty);
  const isSaving = useSyncExternalStore(form.subscribe, () => form.getState().submitting);
  const [held, hold] = useState<NavigationAction>();
  const write = useSureWrite();
  const isGuarded = useIsFocused() && isDirty;
  usePreventRemove(isGuarded, ({ data }) => hold(data.action));
  useBrowserBack(isGuarded, navigation.goBack);

  const goAhead = useFunc(() => {
    hold(undefined);
    form.letGo();
    // Leaving closes the dialog, which would send the user one screen further.
    if (held && navigation.isFocused()) navigation.dispatch(held);
  });

  async function save() {
    const send = (values: PVPatrolTaskValues) =>
      write(
        () => call(patchPVPatrolTask, formatPVPatrolTaskFormValues(values)),
        async () => ((await isSaved(uuid, values, record)) ? '' : undefined),
      );
    const saving = form.submitBy(send, { unchecked: true });
    if (!saving) return;
    try {
      await saving;
    } catch (error) {
      notifyError(error, '保存失败');
      return;
    }
    Messager.success('保存成功');
    // The service drops the normal items, so its list may read as before while the form still holds them.
    void kind.invalidate?.(uuid).then(follow);
    goAhead();
  }

  return (
    <Dialog.Root open={held !== undefined} onOpenChange={() => !isSaving && goAhead()}>
      <Dialog.Content>
        <Dialog.Title>提示</Dialog.Title>
        <Text>
          当前页面内容暂未保存，是否保存后返回？{'\n'}
          <Text className="text-sm text-destructive">（正常状态巡视记录不会被保存）</Text>
        </Text>
        <Dialog.BinaryConfirmFooter
          negativeText="不保存"
          positiveText={isSaving ? '保存中...' : '保存'}
          pending={isSaving}
          onNegativePress={goAhead}
          onPositivePress={() => void save()}
        />
      </Dialog.Content>
    </Dialog.Root>
  );
}
