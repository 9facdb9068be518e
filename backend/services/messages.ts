/*
 * Lists and deletes the messages in the signed-in user's own mailbox.
 */
import { refuse } from '../answer';
import { rest } from '../rest';
import { deleteMessages, mailboxOf } from '../world/mailboxes';
import { deliverReports } from '../world/operatingReports';
import { deliverMessages } from '../world/workflows';

export default () => {
  rest.post('rest-service/QVZ/messageManage/QueryMessageList', ({ user, text, paged }) => {
    // The number sent must be the caller's own, or the call ends before anything is delivered.
    if (text('userNo') !== user.userNo) return refuse('只能查看本人的消息');
    // Both deliveries come before the mailbox is read, so what they add is already in this reply.
    deliverMessages();
    deliverReports(user);
    const kinds = text('moduleTypes').split(',');
    const found = mailboxOf(user.userNo).filter(({ moduleType }) => kinds.includes(moduleType));
    return { status: 0, message: '', result: paged(found) };
  });

  rest.post('rest-service/QVZ/messageManage/DeleteMessageData', ({ user, text }) => {
    // Several ids may come in one text, divided by commas.
    deleteMessages(user.userNo, text('uuid').split(','));
    return { status: 0, message: '删除成功' };
  });
};
