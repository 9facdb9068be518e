import { randomUUID } from 'node:crypto';

import { refuse, type Call } from '../../answer';
import { entity, simple } from '../../micro';
import { formatTime } from '../../world/clock';
import type { Attachment } from '../../world/flows/repairs';
import type { Flow } from '../../world/workflows';
import { storeUpload } from '../objectStorage';

const MOST_ATTACHMENTS = 9;

type Orders<Kept> = Flow<{ attachmentList?: Kept[] }>;

/** An order whose attachments the user may change. */
function orderAtHand<Kept>(flow: Orders<Kept>, { text, user }: Call) {
  const filed = flow.get(text('uuid'), user);
  if (!flow.mayActOn(filed.record.uuid, user)) refuse('您不是当前环节的处理人');
  return { filed, attachments: filed.record.attachmentList ?? [] };
}

/** Stores the call's file, and adds it to the order in the form that its service keeps. */
export async function attachTo<Kept>(flow: Orders<Kept>, call: Call, kept: (file: Attachment) => Kept) {
  const { uploadFile: file, fileName } = call.args;
  orderAtHand(flow, call);
  // Files that may hold scripts would run on this server's pages.
  if (!(file instanceof File) || !/^(image\/(png|jpe?g|webp|gif|hei[cf])|video\/[\w.-]+)$/.test(file.type)) refuse('请上传图片或视频');
  const attachUrl = await storeUpload(file);
  // Others of the same pick have arrived meanwhile.
  const { filed, attachments } = orderAtHand(flow, call);
  if (attachments.length >= MOST_ATTACHMENTS) refuse(`最多上传${MOST_ATTACHMENTS}个附件`);
  const attachment = kept({ uuid: randomUUID(), attachUrl, fileName: String(fileName ?? file.name), createTime: formatTime(Date.now()) });
  flow.amend(filed, { attachmentList: [...attachments, attachment] });
  return entity(attachment);
}

export function detachFrom<Kept extends Attachment>(flow: Orders<Kept>, call: Call) {
  const { filed, attachments } = orderAtHand(flow, call);
  flow.amend(filed, { attachmentList: attachments.filter(({ uuid }) => uuid !== call.text('attachmentUuid')) });
  return simple('附件已删除');
}
