import dayjs from 'dayjs';
import 'dayjs/locale/zh-cn';
import relativeTime from 'dayjs/plugin/relativeTime';

import { confirm } from '~/core/device/confirm';

dayjs.extend(relativeTime);

const FIVE_MINUTES = 300_000;

/** Whether to go on: a check-in shortly after the last one is probably a slip, so the user is asked. */
export async function confirmRepeat(lastTime: string | number | undefined) {
  const last = dayjs(lastTime ?? null).locale('zh-cn');
  if (!last.isValid() || dayjs().diff(last) >= FIVE_MINUTES) return true;
  // Also when the server's clock runs ahead of the phone's, it lies in the past.
  const elapsed = `${last.fromNow(true)}前`;
  return confirm({ title: '提醒', message: `你已经在${elapsed}有过一次签到记录，是否再次签到`, yes: '确认' });
}
