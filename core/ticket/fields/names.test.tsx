import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { usersOfDept } from '~/backend/world/organisations';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { PickOrganization } from '~/core/people/PickOrganization';
import { dictCodeModule } from '~/core/pick/dictCodes';
import { draw, settle } from '~/core/testing/draw';
import { press, type } from '~/core/testing/recordScreens';

import { FieldInputAndPicker } from './names';
import { FieldSafeProductionOrgPickerMultipleAndInput } from './people';
import { followPick } from './usePickNames';

test('a crew stays as it was typed when somebody is picked, and as it was when nobody is; whoever was deleted is ticked no more', async () => {
  const names = '陈志远,外协电工,已离职';
  const crew = { names, crew: { id: 'demo,KV9999', name: names } };
  const form = createForm({ initialValues: crew });
  const Crew = () => (
    <Form form={form}>
      <FieldInputAndPicker name="names" node="crew" label="工作班人员" />
    </Form>
  );
  const open = () => settle(() => fireEvent.press(screen.getByLabelText('选择工作班人员')), 500);
  await draw({ index: Crew, PickOrganization });
  await open();
  await press('完成');
  expect(form.getState().values).toEqual(crew);

  const [added] = usersOfDept('10000004');
  await type('工作班人员', '老赵');
  await open();
  await press('安全监察部');
  await press(added!.userName);
  await press('完成');
  expect(form.getState().values).toMatchObject({ names: `老赵,${added!.userName}`, crew: { id: `KV9999,${added!.userNo}` } });

  await type('工作班人员', '');
  await open();
  expect(screen.queryByText('完成')).toBeNull();
});

test('so does a crew that is one field', async () => {
  const form = createForm({ initialValues: { crew: { id: 'demo', name: '老赵' } } });
  const Crew = () => (
    <Form form={form}>
      <FieldSafeProductionOrgPickerMultipleAndInput name="crew" label="工作班人员" separator="，" />
    </Form>
  );
  await draw({ index: Crew, PickOrganization }, { modules: [dictCodeModule] });
  await settle(() => fireEvent.press(screen.getByLabelText('选择工作班人员')), 500);
  const [added] = usersOfDept('10000004');
  await press('安全监察部');
  await press(added!.userName);
  await press('完成');
  expect(form.getState().values).toEqual({ crew: { id: `demo,${added!.userNo}`, name: `老赵，${added!.userName}` } });
});

test.each([
  ['陈志远,老赵', '陈1', '陈1 韩2', '陈志远,老赵,韩刚'],
  ['老赵，', '', '韩2', '老赵,韩刚'],
  ['老赵、陈志远 韩刚', '陈1 韩2', '韩2', '老赵 韩刚'],
  ['陈志远, 韩刚', '陈1 韩2', '韩2 王3', '韩刚,王伟'],
  ['老赵,韩刚', '', '韩2', '老赵,韩刚'],
  ['王伟', '王3', '王3 王4', '王伟,王伟'],
  ['王伟,王伟,老赵', '王3 王4', '王4', '王伟,老赵'],
  ['王伟明,王伟', '王3', '韩2', '王伟明,韩刚'],
  ['Li, Wei (EHV),老赵', 'L5', '韩2', '老赵,韩刚'],
])('%s, with %s ticked and then %s, reads %s', (text, before, after, names) => {
  const full: Record<string, string> = { 陈: '陈志远', 韩: '韩刚', 王: '王伟', L: 'Li, Wei (EHV)' };
  const peopleOf = (list: string) =>
    list
      .split(' ')
      .filter(Boolean)
      .map(id => ({ id, name: full[id.charAt(0)]! }));
  expect(followPick(text, peopleOf(before), peopleOf(after))).toBe(names);
});
