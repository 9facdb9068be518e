import { router } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';

import { Alert } from '~/core/device/alert';
import { messageEmitter } from '~/core/kit/Messager';
import { draw, settle } from '~/core/testing/draw';
import { openerOf, press, toasts } from '~/core/testing/recordScreens';

import { createForm } from './createForm';
import { FormActions, saveAction, saveChangesAction } from './FormActions';

const question = '是否发送';
const failure = '有附件未能上传，请检查后重试';

test.each([
  { what: 'asks once the photo has arrived', asked: [question] },
  { what: 'tells that the photo has failed', fails: true, told: [failure] },
  { what: 'asks nothing once its screen was left', leaves: true },
  { what: 'tells of no photo once its screen was left', leaves: true, fails: true },
])('a send that waits for a photo $what', async ({ leaves, fails, asked = [], told = [] }) => {
  const alert = jest.spyOn(Alert, 'alert').mockClear();
  const form = createForm({ initialValues: { name: '' } });
  await draw({ index: openerOf('Ticket'), Ticket: () => <FormActions form={form} actions={[{ title: '发送', question }]} /> });
  await press('open');
  form.hold(new Promise((arrive, fail) => setTimeout(fails ? fail : arrive, 3000)));
  await settle(() => fireEvent.press(screen.getByText('发送')));
  if (leaves) await settle(router.back);
  await settle(undefined, 4000);
  expect([alert.mock.calls.map(([title]) => title), toasts]).toEqual([asked, told]);
});

test('a record can be saved whose only change is a photo on its way', async () => {
  const onSubmit = jest.fn();
  const form = createForm({ initialValues: { name: '' }, onSubmit });
  await draw({ index: () => <FormActions form={form} actions={[saveChangesAction]} /> });
  await settle(() => form.hold(new Promise(arrive => setTimeout(arrive, 3000)).then(() => form.change('photos', ['1.jpg']))));
  await settle(() => fireEvent.press(screen.getByText('保存')));
  await settle(undefined, 4000);
  expect(onSubmit).toHaveBeenCalledWith({ name: '', photos: ['1.jpg'], submit: 'save' }, form);
});

test('the progress of a save that waits for a photo covers no other screen, and its failure is still told', async () => {
  const open = new Set<string>();
  const stop = messageEmitter.subscribe(({ type, payload }) => void (type === 'show' ? open.add(payload.key) : open.delete(payload)));
  const form = createForm({ initialValues: { name: '' } });
  await draw({ index: openerOf('Ticket'), Ticket: () => <FormActions form={form} actions={[saveAction]} /> });
  await press('open');
  await settle(() => form.hold(new Promise((_, reject) => setTimeout(reject, 9000))));
  await press('保存');
  expect(open.size).toBe(1);
  await settle(router.back);
  expect(open.size).toBe(0);
  await settle(undefined, 9000);
  expect(toasts).toEqual([`保存失败: ${failure}`]);
  stop();
});
