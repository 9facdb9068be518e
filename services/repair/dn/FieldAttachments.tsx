import { useRef } from 'react';

import { call } from '~/core/api/call';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { notifyError, notifyPromise } from '~/core/kit/errorNotice';
import { FieldImageWall } from '~/core/media/FieldImageWall';
import { formFile } from '~/core/media/formFile';
import { pickImage, type PickedImage } from '~/core/media/pickImage';
import { useSureUpload } from '~/core/media/useSureUpload';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import { deleteAttachment, getRepairTask, uploadAttachment, type Attachment } from './endpoints';

const MOST = 5;

const sourceOf = ({ attachUrl, fileName }: Attachment) => ({ uri: attachUrl ?? '', filename: fileName ?? undefined });

/** The attachments of an order. The server takes each change at once, whether or not the order is saved. */
export function FieldAttachments(props: OwnFieldProps) {
  const form = useFormInstance();
  const orderId = useFieldValue<string | undefined>('uuid');
  const untilLeft = useUntilLeft();
  const late = (failure: string) => `抢修单 ${form.getState().values.taskNo ?? ''} ${failure}`;
  const held = (): Attachment[] => form.getState().values[props.name] ?? [];

  const store = useSureUpload(held, async () => (await call(getRepairTask, orderId!)).attachmentList);
  async function upload(uuid: string, image: PickedImage) {
    const file = await formFile(image);
    const attachment = await store(() => call(uploadAttachment, { uuid, fileName: image.filename, file }), image.filename, image.size);
    // A reload of the order may have brought it already.
    form.fill({ [props.name]: [...held().filter(other => other.uuid !== attachment.uuid), attachment] });
  }

  const [add] = useOneAtATime(async (uuid: string) => {
    const picked = await pickImage({ mediaType: ['image', 'video'], multiple: true, maxLength: MOST - held().length });
    if (picked.type !== 'picked') return;
    const uploads = picked.images.map(image => upload(uuid, image));
    for (const work of uploads) form.hold(work);
    await Promise.all([Promise.allSettled(uploads), notifyPromise(untilLeft(Promise.all(uploads), late('附件保存失败')), '保存附件')]);
  });

  const leaving = useRef(new Set<string>());
  async function remove(uuid: string, attachmentUuid: string) {
    if (leaving.current.has(attachmentUuid)) return;
    leaving.current.add(attachmentUuid);
    const others = () => held().filter(other => other.uuid !== attachmentUuid);
    const removal = call(deleteAttachment, { uuid, attachmentUuid }).then(() => form.fill({ [props.name]: others() }));
    // An attachment that stays is no reason to stop a save.
    form.hold(Promise.allSettled([removal]));
    await notifyPromise(untilLeft(removal, late('附件删除失败')), '删除附件');
    leaving.current.delete(attachmentUuid);
  }

  return (
    <FieldImageWall<Attachment>
      {...props}
      maxLength={MOST}
      getItemSource={sourceOf}
      onAddPress={event => {
        event.preventDefault();
        if (orderId) void add(orderId)?.catch(error => notifyError(error, '无法添加附件'));
      }}
      onItemRemove={event => {
        event.preventDefault();
        if (orderId && event.item.uuid) void remove(orderId, event.item.uuid);
      }}
    />
  );
}
