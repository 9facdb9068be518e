import { Stack } from 'expo-router';
import { useEffect, useState } from 'react';

import { call } from '~/core/api/call';
import { DeviceActions } from '~/core/equipment/legacy/DeviceActions';
import { asNoticeError } from '~/core/errors/errorWording';
import { FormRows } from '~/core/fields/FormRows';
import { Form } from '~/core/form/Form';
import { FormHeader } from '~/core/form/FormActions';
import type { FormInstance } from '~/core/form/FormInstance';
import { useClosingForm } from '~/core/form/useClosingForm';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { useAppStore } from '~/core/store/hooks';

import { createFireAsset } from './endpoints';
import { fireAssetRows, followMeterCode, NO_METER_TYPE, type FireAssetValues } from './fireAssetRows';
import { FireAssetManageSelector, loadFireAssetManageCondition } from './slice';

const actions = [{ title: '保存' }];

/** Registers a device that watches for electrical fires. */
export function FireAssetManage() {
  const store = useAppStore();
  useEffect(() => void store.dispatch(loadFireAssetManageCondition()), [store]);

  async function save(given: FireAssetValues, own: FormInstance<FireAssetValues>) {
    // A phone lets 保存 be pressed while the code is still being typed.
    if (given.meterId !== given.followedCode) await followMeterCode(own, 'preset');
    const { followedCode: _, ...values } = own.getState().values;
    const { orgNode, metermodelNode } = values;
    // The code may have proved to be of no known type since the checks.
    if (!metermodelNode) throw asNoticeError(NO_METER_TYPE);
    const station = await store.dispatch(DeviceActions.getFactoryStation({ orgNo: orgNode?.orgNo }));
    if (!station) throw asNoticeError('该用户没有配电房');
    await call(createFireAsset, {
      ...values,
      orgNo: orgNode?.orgNo,
      orgName: orgNode?.orgName,
      meterType: metermodelNode?.value,
      meterTypeName: metermodelNode?.name,
      factoryStationId: station.id,
      factoryStationName: station.name,
    });
  }

  // What the load above brings presets the customer only from the next opening on.
  const [initialValues] = useState(() => ({ orgNode: FireAssetManageSelector.firstOrg(store.getState()) }));
  const form = useClosingForm<FireAssetValues>({
    initialValues,
    save,
    subject: ({ devName }) => `火灾装置 ${devName ?? ''}`,
  });
  return (
    <Form form={form}>
      <Stack.Screen options={{ title: '电气火灾装置维护' }} />
      <FormHeader form={form} actions={actions} />
      <SafeInputScrollView>
        <FormRows title="基本信息" rows={fireAssetRows} />
      </SafeInputScrollView>
    </Form>
  );
}
