import { useState } from 'react';
import { Text } from 'react-native';

import { FormRows, type Row } from '~/core/fields/FormRows';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { useFormValue } from '~/core/form/useFormValue';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';

import { SignedIn } from './PickOrganization';

const rows: Row[] = [
  { label: '工作班成员', name: 'members', control: 'person', type: 'USER', multiple: true, placeHolder: '请选择' },
  {
    label: '负责人',
    control: 'organization',
    pickable: 'U',
    nameMap: { userNo: 'no', userName: 'name', mobile: 'phone' },
    placeHolder: '请选择',
  },
  { label: '配合部门', name: 'dept', control: 'person', type: 'DEPT', placeHolder: '请选择' },
  {
    label: '客户单位',
    control: 'organization',
    availableType: 'O',
    pickable: 'O',
    multiple: true,
    nameMap: { orgNo: 'orgNo', orgName: 'orgName' },
    placeHolder: '请选择',
  },
];

/** The second one has left the company, and the service knows them no more. */
const initialValues = { members: { id: 'KV0030,KV9999', name: '早先选的人,已离职的人' } };

const Values = () => <Text style={{ padding: 12 }}>{useFormValue(values => JSON.stringify(values, null, 1))}</Text>;

/** Rows that pick people, departments and organisations from the demo tree. */
export default function PickPeople() {
  const [form] = useState(() => createForm({ initialValues }));
  return (
    <SignedIn>
      <Form form={form}>
        <SafeInputScrollView>
          <FormRows title="人员和单位" rows={rows} />
          <Values />
        </SafeInputScrollView>
      </Form>
    </SignedIn>
  );
}
