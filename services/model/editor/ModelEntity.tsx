import { Stack } from 'expo-router';
import { useCallback, useEffect, useMemo, useRef } from 'react';

import { Empty } from '~/core/kit/Empty';
import { useHandedParam, useNavigation, useUnnormalizeParams } from '~/core/navigation/navigation';
import { useAreParamsGone } from '~/core/navigation/params';
import { ParamsGone } from '~/core/navigation/withHandedParams';
import { useReadAnew } from '~/core/state/useReadAnew';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';

import type { ModelEntityState } from '../form/ModelEntityState';
import { ModelForm } from '../ModelForm';
import { initialModelEntityModify, loadModelView } from '../state/loaders';
import { ModelSelector } from '../state/ModelSelector';
import type { EntityRequest } from '../vocabulary';
import { EditorActions } from './EditorActions';
import { EntityInitializeStatusBar } from './EntityInitializeStatusBar';
import { modeOf, modes, type EditorParams } from './modes';
import { useEntityForm } from './useEntityForm';

function Editor() {
  const dispatch = useAppDispatch();
  const { setParams } = useNavigation();
  const params = useUnnormalizeParams<EditorParams>();
  const editable = useHandedParam<boolean>('editable') === true;
  const mode = modeOf(params, useHandedParam<boolean>('editing'));

  const { className, entityId, parentId, parentClassName, sourceEntityId } = params;
  // Once a new entity is saved, where it came from is no longer part of its name.
  const request = useMemo(
    (): EntityRequest => (entityId ? { className, entityId } : { className, parentId, parentClassName, sourceEntityId }),
    [className, entityId, parentId, parentClassName, sourceEntityId],
  );

  const view = useAppSelector(state => ModelSelector.view(state, className));
  const isViewLoading = useAppSelector(state => ModelSelector.isViewLoading(state, className));
  const loadView = useCallback(() => void (className && dispatch(loadModelView(className))), [dispatch, className]);
  useEffect(() => {
    if (!view) loadView();
  }, [view, loadView]);

  const values = useAppSelector(state => modes[mode].values(state, request));
  const load = useAppSelector(state => modes[mode].loadState(state, request));
  const hasValues = values !== undefined;
  const loadValues = useCallback(() => void (request.className && dispatch(modes[mode].loader(request))), [dispatch, mode, request]);
  useEffect(() => {
    if (!hasValues) loadValues();
  }, [hasValues, loadValues]);
  useReadAnew(entityId ? values : undefined, loadValues);

  const form = useEntityForm(request, mode !== 'read' && !!view && hasValues);
  const entity = useRef<ModelEntityState>(null);
  const title = useAppSelector(state => modes[mode].title(state, params));
  const setEditing = (editing: boolean) => {
    if (editing) void dispatch(initialModelEntityModify(request));
    setParams({ editing });
  };
  // An empty form must not be saved over a device.
  const actions = { form, entity, mode, params, editable, setEditing, isFilled: !!view && (hasValues || mode !== 'modify') };

  return (
    <>
      <Stack.Screen options={{ title, headerRight: () => <EditorActions {...actions} /> }} />
      {view ? (
        <>
          <EntityInitializeStatusBar {...load} hasValues={hasValues} onReload={loadValues} />
          <ModelForm
            ref={entity}
            form={form}
            view={view}
            values={values}
            mode={mode === 'read' ? 'read' : 'edit'}
            editable={!entityId || (mode === 'modify' && editable)}
          />
        </>
      ) : (
        <Empty loading={isViewLoading} text="模型视图未加载" onRetry={loadView} />
      )}
    </>
  );
}

/** Shows, creates, pastes or modifies one entity. */
export function ModelEntity() {
  // Without its parameters it would pass for the form of a new device.
  if (!useAreParamsGone()) return <Editor />;
  return (
    <>
      <Stack.Screen options={{ title: '设备台账' }} />
      <ParamsGone />
    </>
  );
}
