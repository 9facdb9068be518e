import { call, queryOf } from '~/core/api/call';
import { queryClient } from '~/core/query/queryClient';

import { getActionConditionResult, getActionValue, getFieldFilterSelectList, getFieldSelectList, type SelectItem } from '../endpoints';
import { getClearEntity, type Id, type ValueMap } from '../vocabulary';
import type { Cause, ModelActionState } from './ModelActionState';
import type { FieldStateRecord } from './ModelFieldState';

/** What one type of action does. */
export interface ActionKind<Snapshot extends object = object, Result = unknown> {
  /** What a run starts from. It is stale once any of this is another. */
  snapshot(action: ModelActionState): Snapshot;
  fetch(action: ModelActionState, snapshot: Snapshot): Promise<Result>;
  commit(action: ModelActionState, result: Result, cause: Cause): void;
  /** It may also run when its field is first shown. */
  runsAtInit?: boolean;
}

/** In milliseconds. An edit begins with the values on show and goes on with those that the service gives for it, which are mostly the same. */
const ANSWER_HOLDS = 10_000;

const holdsFor = (actionId: Id, valueMap: ValueMap) =>
  queryClient.fetchQuery({
    ...queryOf(getActionConditionResult, { actionId, valueMap: getClearEntity(valueMap) }),
    staleTime: ANSWER_HOLDS,
    gcTime: ANSWER_HOLDS,
  });

const GetSelectListActionExecutor: ActionKind<object, SelectItem[] | null> = {
  snapshot: () => ({}),
  fetch: ({ id }) => call(getFieldSelectList, { actionId: id }),
  commit: ({ target }, items, cause) => target.changeSelectItems(items ?? [], cause),
};

const GetFilterSelectListExecutor: ActionKind<{ filterValue: unknown }, SelectItem[] | null> = {
  snapshot: ({ source }) => ({ filterValue: source.getValue() }),
  fetch: ({ id }, { filterValue }) => call(getFieldFilterSelectList, { actionId: id, filterValue }),
  commit: GetSelectListActionExecutor.commit,
};

/** Sets one state of the target while its condition holds; it takes that back only if the action says so. */
const ConditionActionExecutor = (key: keyof FieldStateRecord, whileTrue: boolean): ActionKind<{ valueMap: ValueMap }, boolean | null> => ({
  runsAtInit: true,
  snapshot: ({ entityState }) => ({ valueMap: entityState.getValues() }),
  fetch: ({ id }, { valueMap }) => holdsFor(id, valueMap),
  commit({ action, target }, holds, cause) {
    if (holds || action.attributes?.isReset === 'true') target.changeState({ [key]: holds ? whileTrue : !whileTrue }, cause);
  },
});

const SetValueExecutor: ActionKind<{ valueMap: ValueMap; value: unknown }, { value: unknown } | undefined> = {
  snapshot: ({ entityState, source }) => ({ valueMap: entityState.getValues(), value: source.getValue() }),
  async fetch({ id: actionId }, { valueMap, value }) {
    if (!(await holdsFor(actionId, valueMap))) return undefined;
    return { value: await call(getActionValue, { actionId, eventValue: value, valueMap }) };
  },
  commit: ({ target }, result, cause) => result && target.changeValue(result.value, cause),
};

/** By the type of the action. Any other type never runs. */
export const actionKinds = new Map<unknown, ActionKind>([
  ['SelectInitCodeAction', GetSelectListActionExecutor],
  ['SelectInitSqlAction', GetSelectListActionExecutor],
  ['SelectFilterCodeAction', GetFilterSelectListExecutor],
  ['SelectFilterSqlAction', GetFilterSelectListExecutor],
  ['SetDisableAction', ConditionActionExecutor('disabled', true)],
  ['SetDisplayAction', ConditionActionExecutor('visible', false)],
  ['SetReadOnlyAction', ConditionActionExecutor('editable', false)],
  ['SetELValueAction', SetValueExecutor],
  ['SetSqlValueAction', SetValueExecutor],
  ['SetCodeNameAction', SetValueExecutor],
]);
