import { ask } from '~/core/device/confirm';
import { isJustNow } from '~/core/device/secondTap';
import { followLogin } from '~/core/login/loginToken';

import { whenFree } from './openForms';

/** Tells of something that belongs to no screen, once its user is in the middle of nothing. True when he has read it. */
export async function tellWhenFree(title: string, message: string) {
  const assertGoesOn = followLogin();
  await whenFree();
  assertGoesOn();
  const shownAt = performance.now();
  const isClosed = await ask({ title, message }, [{ text: '知道了', answer: true }]);
  assertGoesOn();
  // Nobody reads so fast: that tap was meant for the page beneath.
  return Boolean(isClosed) && !isJustNow(shownAt);
}
