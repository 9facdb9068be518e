import { act, fireEvent, renderRouter, screen } from 'expo-router/testing-library';
import type { ReactElement } from 'react';

import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import type { FormInstance } from '~/core/form/FormInstance';
import { useNavigation } from '~/core/navigation/navigation';
import { useComplete } from '~/core/pick/pickerAnswer';

import { FieldDevicePicker, FieldOrganizationPicker } from './FieldOrganizationPicker';
import { FieldOrgPicker, FieldOrgPickerMultiple } from './FieldOrgPicker';
import { FormRows } from './FormRows';

const wang = { type: 'U', userNo: 'KV01', userName: '王伟', mobile: '138' };
const li = { type: 'U', userNo: 'KV02', userName: '李静' };
const dept = { type: 'D', deptNo: '11', deptName: '运维部' };
const org = { type: 'O', orgNo: '1100', orgName: '苏州分公司' };

/** Stands for the tree pickers: shows what it was opened with, and answers what it is told. */
const picker = {} as { asked: object; answer: (nodes: object[]) => void };
function TreePicker() {
  const complete = useComplete<{ type: 'Picked'; nodes: object[] }>();
  const answer = (nodes: object[]) => complete({ type: 'Picked', nodes });
  Object.assign(picker, { asked: useNavigation().state.params, answer });
  return null;
}

const settle = (run?: () => void) =>
  act(async () => {
    run?.();
    await jest.advanceTimersByTimeAsync(100);
  });

async function draw(row: ReactElement, initialValues: object): Promise<FormInstance> {
  const form = createForm({ initialValues });
  renderRouter({ index: () => <Form form={form}>{row}</Form>, PickOrganization: TreePicker, PickDevice: TreePicker }, { initialUrl: '/' });
  await settle();
  return form;
}

const people = { userName: 'name', userNo: 'no', mobile: 'phone' };

test.each<[string, () => ReactElement, object, asked: object, picked: object[], held: object]>([
  [
    'one user',
    () => <FieldOrgPicker name="who" type="USER" />,
    { who: { id: 'KV01', name: '王伟', type: 'USER' } },
    { pickable: 'U', defaultPickedKeys: [{ type: 'U', userNo: 'KV01' }] },
    [li, wang],
    { who: { id: 'KV02', name: '李静', type: 'USER' } },
  ],
  [
    'a department where anything may be picked',
    () => <FieldOrgPicker name="who" />,
    {},
    { defaultPickedKeys: undefined },
    [dept],
    { who: { id: '11', name: '运维部', type: 'DEPT' } },
  ],
  [
    'several organisations',
    () => <FieldOrgPickerMultiple name="who" type="ORG" multiple />,
    { who: { id: '1,2,', name: '甲,乙' } },
    {
      pickable: 'O',
      multiple: true,
      defaultPickedKeys: [
        { type: 'O', orgNo: '1', orgName: '甲' },
        { type: 'O', orgNo: '2', orgName: '乙' },
      ],
    },
    [org, { ...org, orgNo: '1200', orgName: '南京分公司' }],
    { who: { id: '1100,1200', name: '苏州分公司,南京分公司' } },
  ],
  [
    'a user whose parts are fields of their own',
    () => <FieldOrganizationPicker.User label="负责人" nameMap={people} />,
    { no: 7, phone: '139' },
    { title: '选取负责人', pickable: 'U', defaultPickedKeys: [{ type: 'U', userNo: '7', userName: '7', mobile: '139' }] },
    [li, wang],
    { name: '李静', no: 'KV02', phone: '' },
  ],
  [
    'several of them',
    () => <FieldOrganizationPicker nameMap={people} multiple />,
    { no: 'KV01,KV02', name: '王伟,李静' },
    {
      title: '选取组织',
      multiple: true,
      defaultPickedKeys: [
        { type: 'U', userNo: 'KV01', userName: '王伟' },
        { type: 'U', userNo: 'KV02', userName: '李静' },
      ],
    },
    [wang, li],
    { name: '王伟,李静', no: 'KV01,KV02', phone: '138,' },
  ],
  [
    'a device',
    () => <FieldDevicePicker nameMap={{ entityId: 'deviceId', name: 'device.name', className: null }} treeviewName="PWDeviceManageTree" />,
    { deviceId: 12 },
    { title: '选取设备', treeviewName: 'PWDeviceManageTree', defaultPickedDeviceIds: [{ entityId: '12' }] },
    [{ entityId: 40, name: '一号变压器', className: 'Transformer' }],
    { deviceId: '40', device: { name: '一号变压器' } },
  ],
  [
    'one more device beside those with commas in their names',
    () => <FieldDevicePicker nameMap={{ entityId: 'id', name: 'name' }} multiple />,
    { id: '1,2', name: '一号变,东,二号变' },
    {
      defaultPickedDeviceIds: [
        { entityId: '1', name: '一号变' },
        { entityId: '2', name: '东,二号变' },
      ],
    },
    [
      { entityId: '1', name: '一号变' },
      { entityId: '2', name: '东,二号变' },
      { entityId: 3, name: '三号变' },
    ],
    { id: '1,2,3', name: '一号变,东,二号变,三号变' },
  ],
])('a row picks %s', async (_, row, initialValues, expected, picked, held) => {
  const form = await draw(row(), initialValues);
  await settle(() => fireEvent.press(screen.getByRole('button')));
  expect(picker.asked).toMatchObject(expected);
  await settle(() => picker.answer(picked));
  expect(form.getState().values).toEqual(held);
});

test('a row that may only be read opens nothing, unless its owner says so', async () => {
  await draw(
    <FormReadOnlyContext value>
      <FieldOrganizationPicker nameMap={people} />
      <FieldOrganizationPicker nameMap={people} disabled={false} />
      <FormRows rows={[{ control: 'person', name: 'leader' }]} />
    </FormReadOnlyContext>,
    {},
  );
  expect(screen.getAllByRole('button').map(box => box.props.accessibilityState.disabled)).toEqual([true, false, true]);
});
