import { TASK_CANCEL } from '@redux-saga/symbols';
import { call as run, put } from 'typed-redux-saga';

import { call } from '~/core/api/call';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { useScreenForm } from '~/core/form/useScreenForm';
import { useNavigation } from '~/core/navigation/navigation';
import { useSagaTask } from '~/core/store/tasks';
import { isRecord } from '~/core/tools/isRecord';

import { createEntity, FieldMessages, modifyEntity } from '../endpoints';
import { modelEntityCreated, modelEntityModified } from '../state/actions';
import { PrivateFieldsStateKeyOfForm, type EntityRequest, type ValueMap } from '../vocabulary';

/** The actions that are still running end with the edit. */
function atRest(values: ValueMap): ValueMap {
  const states = values[PrivateFieldsStateKeyOfForm];
  if (!isRecord(states)) return values;
  const rested = Object.entries(states).map(([name, state]) => [name, isRecord(state) ? { ...state, pending: false } : state]);
  return { ...values, [PrivateFieldsStateKeyOfForm]: Object.fromEntries(rested) };
}

/** The editor's form. Once it is saved, the screen reads the entity. `isEdited` is true as soon as there is something to edit. */
export function useEntityForm({ className, entityId, parentId, parentClassName }: EntityRequest, isEdited: boolean) {
  const { setParams } = useNavigation();
  const task = useSagaTask();

  /** Gives its failure back: the store would show it without naming the operation. */
  function* save(valueMap: ValueMap) {
    try {
      if (entityId) {
        yield* run(() => call(modifyEntity, { className, devId: entityId, valueMap }));
        yield* put(modelEntityModified(className, entityId, atRest(valueMap)));
        setParams({ editing: false });
      } else {
        const ID = yield* run(() => call(createEntity, { parentId, parentClassName, className, valueMap }));
        yield* put(modelEntityCreated(className, ID, parentClassName, parentId, { ...atRest(valueMap), ID }));
        setParams({ entityId: ID, editable: true });
      }
      return undefined;
    } catch (error) {
      return error;
    }
  }

  return useScreenForm<ValueMap>({
    keeps: { record: [className, entityId ?? `in ${parentId}`].join(' '), isReady: isEdited },
    async onSubmit(values, form) {
      const saving = task.run(save, values);
      const failure = await saving.toPromise();
      if (saving.isCancelled()) return TASK_CANCEL;
      if (failure === undefined) return undefined;
      const messages = FieldMessages.safeParse(failure).data;
      if (!messages) throw failure;
      form.setMessages(messages);
      throw new UserAccessibleError(Object.values(messages).join('\n'));
    },
  });
}
