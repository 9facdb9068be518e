import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { dictCodeModule } from '~/core/pick/dictCodes';
import { PickList } from '~/core/pick/PickList';
import { calls, draw, settle } from '~/core/testing/draw';

import { FieldFactoryPicker as FieldOwnUnit } from './FactoryPickerByDictCode';
import { FieldFactoryPicker as FieldListedUnit } from './OrgListFactoryPicker';

const press = (text: string) => settle(() => fireEvent.press(screen.getByText(text)), 300);

test.each([
  [FieldOwnUnit, 'code/list'],
  [FieldListedUnit, 'getOrgList'],
])('one tap opens the units, also where they have failed: %p', async (Field, path) => {
  const form = createForm<{ unit?: unknown }>({ initialValues: {} });
  const index = () => (
    <Form form={form}>
      <Field name="unit" label="单位" />
    </Form>
  );
  await draw({ index, PickList }, { modules: [dictCodeModule], lost: [path] });
  await press('请选择');
  expect(screen.getByText('网络异常')).toBeTruthy();
  calls.lost = [];
  await press('重试');
  expect(screen.queryByText('全部')).toBeNull();
  await press('Korvane电力南京分公司');
  expect(form.getState().values).toMatchObject({ unit: { name: 'Korvane电力南京分公司' } });
});
