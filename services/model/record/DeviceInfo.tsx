import { skipToken } from '@tanstack/react-query';

import { useScreenForm } from '~/core/form/useScreenForm';
import { Empty } from '~/core/kit/Empty';
import { useRequest } from '~/core/query/useRequest';

import { getEntity, getModelView } from '../endpoints';
import { ModelForm } from '../ModelForm';
import type { EntityRequest, ValueMap } from '../vocabulary';

/** A device's form, to be read only. */
export function DeviceInfo({ className, entityId }: Pick<EntityRequest, 'className' | 'entityId'>) {
  const view = useRequest(getModelView, className ? { className } : skipToken);
  const entity = useRequest(getEntity, className ? { className, devId: entityId } : skipToken);
  const form = useScreenForm<ValueMap>({ keeps: false });
  if (view.data && entity.data) return <ModelForm form={form} view={view.data} values={entity.data} editable={false} />;

  const { isValidating, error } = view.data ? entity : view;
  const retry = () => [view, entity].forEach(({ data, mutate }) => void (data || mutate()));
  return <Empty loading={isValidating} error={error} text={view.data ? '数据未加载' : '模型视图未加载'} onRetry={retry} />;
}
