/*
 * Keeps each user's messages in a list that stays sorted as messages are left.
 */
import { formatTime } from './clock';
import { demoTable } from './demoTable';

interface Message {
  uuid: string;
  moduleType: string;
  messageContent: string;
  createTime: string;
}

/** By user number, the latest first. */
const mailboxes = demoTable(() => new Map<string, Message[]>());

/**
 * An empty mailbox is stored before it is returned, so that what leaveMessage splices into it is
 * kept.
 */
export function mailboxOf(userNo: string): Message[] {
  const mailbox = mailboxes().get(userNo) ?? [];
  mailboxes().set(userNo, mailbox);
  return mailbox;
}

const posted = demoTable(() => ({ count: 0 }));

export function leaveMessage(userNo: string, moduleType: string, messageContent: string, at = Date.now()): void {
  const uuid = `message-${++posted().count}`;
  const createTime = formatTime(at, 'YYYY-MM-DD HH:mm');
  const mailbox = mailboxOf(userNo);
  // The number of later messages is the index to insert at. Times compare as text because year
  // comes first; within one minute the newcomer goes on top.
  mailbox.splice(mailbox.filter(other => other.createTime > createTime).length, 0, { uuid, moduleType, messageContent, createTime });
}

export function deleteMessages(userNo: string, uuids: readonly string[]): void {
  const kept = mailboxOf(userNo).filter(({ uuid }) => !uuids.includes(uuid));
  // This puts a new array in place, so one obtained earlier still holds the deleted messages.
  mailboxes().set(userNo, kept);
}
