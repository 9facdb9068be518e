import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { ifNothingFound } from '~/core/api/ifNothingFound';
import { multipart } from '~/core/api/multipart';
import { Id } from '~/core/api/replyParts';
import { acknowledged, entity, list } from '~/core/api/takes';
import { MICRO_API_BASE_URL } from '~/core/config/config';
import type { AttachmentService, Upload } from '~/core/media/KeptAttachments';

const Attachment = z.object({ fileId: Id, fileName: z.string(), fileExt: z.string().nullish() });
type Attachment = z.infer<typeof Attachment>;

const FILES = 'spm-common-microservice-business/file/attachment';

const getAttachmentEntityFilename = ({ fileName, fileExt }: Attachment) => (fileExt ? `${fileName}.${fileExt}` : fileName);

/** "a.jpg" becomes "a(1).jpg", and that "a(2).jpg". */
const nextName = (name: string) =>
  name.replace(/(?:\((\d+)\))?(\.[^.]*)?$/, (_, count = '0', extension = '') => `(${BigInt(count) + BigInt(1)})${extension}`);

export function freeName(name: string, kept: readonly Attachment[]): string {
  return kept.some(other => getAttachmentEntityFilename(other) === name) ? freeName(nextName(name), kept) : name;
}

/** The files of a device, by its id. */
export const attachmentService: AttachmentService<string, Attachment> = {
  list: endpoint({
    name: 'device-attachments',
    via: 'olderMicro',
    path: `${FILES}/device/list`,
    send: (devId: string) => ({ query: { devId } }),
    take: list(Attachment),
    recover: ifNothingFound([]),
  }),
  upload: endpoint({
    name: 'device-attachment-create',
    via: 'olderMicro',
    path: `${FILES}/device/create`,
    send: ({ owner: devId, file, fileName }: Upload<string>) => ({ query: { devId, fileName }, body: multipart({ attachmentFile: file }) }),
    writes: true,
    take: entity(Attachment),
  }),
  remove: endpoint({
    name: 'device-attachment-remove',
    via: 'olderMicro',
    path: `${FILES}/remove`,
    send: ({ fileId }: Attachment) => ({ query: { fileId } }),
    writes: true,
    take: acknowledged(),
  }),
  keyOf: ({ fileId }) => String(fileId),
  sourceOf: ({ fileId, fileName, fileExt }) => ({
    uri: `${MICRO_API_BASE_URL}/${FILES}/download/${encodeURIComponent(fileId)}`,
    filename: fileName,
    extension: fileExt?.toLowerCase(),
  }),
};
