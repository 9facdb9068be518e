import { fireEvent, screen } from '@testing-library/react-native';

import { UnknownOutcomeError } from '~/core/errors/errors';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { launchImagePicker } from '~/core/media/launchImagePicker';
import { draw, settle } from '~/core/testing/draw';

import { AttachmentsField, type AttachmentService } from './photoFields';

jest.mock('~/core/media/launchImagePicker');

test('of two photos that the camera gives no name, the one that got no reply does not pass for the other', async () => {
  const stored: { uuid: string; fileName: string }[] = [];
  let sent = 0;
  let reply = () => {};
  const service: AttachmentService = {
    async upload({ fileName }) {
      if (sent++ === 0) throw new UnknownOutcomeError();
      const second = { uuid: 'second', fileName };
      stored.push(second);
      return new Promise(resolve => (reply = () => resolve(second)));
    },
    read: async () => stored,
    remove: async () => {},
  };
  const onSubmit = jest.fn();
  const form = createForm({ initialValues: { uuid: 'order' }, onSubmit });
  await draw({
    index: () => (
      <Form form={form}>
        <AttachmentsField name="attachmentList" label="附件" service={service} />
      </Form>
    ),
  });
  const assets = ['1', '2'].map(name => ({ uri: `file:///camera/${name}.jpg`, width: 1, height: 1 }));
  jest.mocked(launchImagePicker).mockResolvedValue({ canceled: false, assets });
  await settle(() => fireEvent.press(screen.getByLabelText('添加附件')));
  await settle(reply);
  expect(form.getState().values).toEqual({ uuid: 'order', attachmentList: stored });
  await expect(form.submit()).rejects.toThrow('有附件未能上传');
});
