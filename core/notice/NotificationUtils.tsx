import type { ApiRequest } from '~/core/api/legacy/ApiRequest';
import { NOTE_API_ERR, NOTE_LOGIN, NOTE_REQUEST_ERR } from '~/core/api/legacy/RequestError';

import { type NoticeItem, notified, removeNotice } from './notices';
import { NotificationCenter } from './NotificationCenter';

interface FollowOptions {
  start?: NoticeItem;
  success?: NoticeItem;
  fail?: NoticeItem;
  /** Laid under all three. */
  notification?: NoticeItem;
}

/** Follows a request with one notice from its start to its end, in place of the notice of its error. */
function wrapApiRequest<Request extends ApiRequest>(request: Request, { start, success, fail, notification }: FollowOptions = {}) {
  let id: number | undefined;
  const end = (item: NoticeItem, own?: NoticeItem) => () =>
    id && notified({ progress: false, canCancel: 2000, ...item, ...notification, ...own, id });
  request
    .dontNote()
    .start(() => {
      id = notified({ progress: true, canCancel: true, text: '执行中...', ...notification, ...start });
    })
    .success(end({ text: '成功' }, success))
    .fail(end({ type: 'error', text: '失败' }, fail));
  return request;
}

export const NotificationUtils = {
  notified,
  remove: removeNotice,
  wrapApiRequest,
  /** The one centre of the app; the root draws it above all screens. */
  globalCenter: <NotificationCenter />,
  NOTE_REQUEST_ERR,
  NOTE_API_ERR,
  NOTE_LOGIN,
};
