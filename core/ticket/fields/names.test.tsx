import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { PickOrganization } from '~/core/people/PickOrganization';
import { draw, settle } from '~/core/testing/draw';
import { press } from '~/core/testing/recordScreens';

import { FieldInputAndPicker } from './names';

test('a crew keeps whoever has left, and whoever was only typed, when the picker closes without a change', async () => {
  const names = '陈志远,外协电工,已离职';
  const crew = { names, crew: { id: 'demo,KV9999', name: names } };
  const form = createForm({ initialValues: crew });
  const Crew = () => (
    <Form form={form}>
      <FieldInputAndPicker name="names" node="crew" label="工作班人员" />
    </Form>
  );
  await draw({ index: Crew, PickOrganization });
  await settle(() => fireEvent.press(screen.getByLabelText('选择工作班人员')), 500);
  await press('完成');
  expect(form.getState().values).toEqual(crew);
});
