/*
 * Keeps the files attached to devices and lets them be listed, added, removed and downloaded. They
 * sit in one table by file id, which starts with sample pictures for some classes of device and
 * takes in the uploads. Listing, adding and removing go through askedDevice, so they follow the
 * user's right to the device that the file belongs to.
 */
import { randomUUID } from 'node:crypto';
import { readFileSync } from 'node:fs';
import { join } from 'node:path';

import { refuse, type Call } from '../../answer';
import { entity, list, micro, simple } from '../../micro';
import { uploadReply } from '../../uploadReply';
import { demoTable } from '../../world/demoTable';
import { equipment, type ClassName } from '../../world/equipment';
import { askedDevice } from './asked';

interface Attachment {
  fileId: string;
  devId: number;
  fileName: string;
  fileExt: string;
  type: string;
  /**
   * A function, so that a sample picture is read from disk when its content is wanted and not when
   * the table is filled.
   */
  content: () => BodyInit;
}

const MOST_BYTES = 5 * 1024 * 1024;

const demoPictures: Partial<Record<ClassName, [fileName: string, picture: string]>> = {
  FactoryStation: ['配电房全景', 'switchgear.jpg'],
  PowerTransformer: ['设备外观', 'transformer.jpg'],
  EpowerSystem: ['屋顶组件', 'panels.jpg'],
};

const attachments = demoTable(() => {
  const made = new Map<string, Attachment>();
  for (const { id: devId, className, since } of equipment().values()) {
    const [fileName, picture] = demoPictures[className] ?? [];
    // Devices that carry since, or whose class has no picture, start without an attachment.
    if (!fileName || !picture || since) continue;
    const content = () => readFileSync(join(__dirname, '../../pictures', picture));
    made.set(`demo-${devId}`, { fileId: `demo-${devId}`, devId, fileName, fileExt: 'jpg', type: 'image/jpeg', content });
  }
  return made;
});

const told = ({ fileId, fileName, fileExt }: Attachment) => ({ fileId, fileName, fileExt });
const askedFile = ({ text }: Call) => attachments().get(text('fileId')) ?? refuse('附件不存在', 40400, 404);

export default () => {
  const at = 'spm-common-microservice-business/file/attachment/';

  micro.post(`${at}device/list`, call => {
    const { id } = askedDevice(call, 'devId', 'read');
    return list([...attachments().values()].filter(({ devId }) => devId === id).map(told));
  });

  micro.post(`${at}device/create`, call => {
    const { id: devId } = askedDevice(call, 'devId', 'modify');
    const { attachmentFile: file } = call.args;
    if (!(file instanceof File)) return refuse('缺少附件');
    if (file.size > MOST_BYTES) refuse('附件不能超过5M');
    // Splits at the last dot: report.v2.pdf gives report.v2 and pdf. A name whose one dot comes
    // first, such as .env, has no extension, and an empty name leaves both parts empty.
    const [, fileName = '', fileExt = ''] = /^(.+?)(?:\.([^.]+))?$/s.exec(call.text('fileName')) ?? [];
    const attachment = { fileId: randomUUID(), devId, fileName, fileExt, type: file.type, content: () => file };
    attachments().set(attachment.fileId, attachment);
    return entity(told(attachment));
  });

  micro.post(`${at}remove`, call => {
    const { fileId, devId } = askedFile(call);
    // The call names a file and no device, so the file's own device id stands in for the argument
    // and the right is checked against that.
    askedDevice({ user: call.user, number: () => devId }, 'devId', 'modify');
    attachments().delete(fileId);
    return simple('附件已删除');
  });

  // Picture views send no sign-in along: the id of an uploaded file can't be guessed.
  micro.get(`${at}download/:fileId`, call => uploadReply(askedFile(call)), { open: true });
};
