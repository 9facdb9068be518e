import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { calls, draw, settle } from '~/core/testing/draw';

import { dictCodeModule } from './dictCodes';
import { FieldDictCodePicker } from './FieldDictCodePicker';
import { PickList } from './PickList';

const press = (text: string) => settle(() => fireEvent.press(screen.getByText(text)), 300);

const form = createForm<{ level?: unknown }>({ initialValues: {} });
const index = () => (
  <Form form={form}>
    <FieldDictCodePicker
      name="level"
      label="等级"
      codeType="FLAW_LEVEL"
      placeHolder="选择等级"
      filter={({ value }) => value !== '10'}
      bare
    />
  </Form>
);

test('one tap opens the codes, also where they have failed or are still on their way', async () => {
  await draw({ index, PickList }, { modules: [dictCodeModule], lost: ['code/list'] });
  await press('选择等级');
  expect(screen.getByText('网络异常')).toBeTruthy();
  Object.assign(calls, { lost: [], slow: ['code/list'] });
  await press('重试');
  expect(screen.queryByText('没有数据')).toBeNull();
  await settle(undefined, 1000);
  expect(screen.queryByText('一般缺陷')).toBeNull();
  await press('严重缺陷');
  expect(form.edits()).toMatchObject([{ at: 'level', to: '30', text: '严重缺陷' }]);
  expect(screen.getByText('严重缺陷')).toBeTruthy();
  expect(calls.sent.filter(line => line.includes('code/list'))).toHaveLength(1);
});
