import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, listOf, OptionalText } from '~/core/api/replyParts';
import { result, status } from '~/core/api/takes';

const MessageRecord = z.object({
  uuid: AsText,
  /** The kind, as the table of workflows knows it. */
  moduleType: OptionalText,
  messageContent: OptionalText,
  createTime: OptionalText,
});
export type MessageRecord = z.infer<typeof MessageRecord>;

interface MessagePage {
  userNo: string;
  start: number;
  limit: number;
  /** Separated by commas. */
  moduleTypes: string;
}

export const loadMessageList = endpoint({
  name: 'message-list',
  via: 'olderService',
  path: 'rest-service/QVZ/messageManage/QueryMessageList',
  send: (page: MessagePage) => ({ json: page }),
  take: result(0, listOf(MessageRecord)),
});

export const deleteMessage = endpoint({
  name: 'delete-message',
  via: 'olderService',
  path: 'rest-service/QVZ/messageManage/DeleteMessageData',
  send: (uuids: readonly string[]) => ({ json: { uuid: uuids.join(',') } }),
  writes: true,
  take: status(0, z.unknown()),
});
