import { isDialogOpen } from '~/core/device/back';
import { ask } from '~/core/device/confirm';
import { isJustNow } from '~/core/device/secondTap';
import { delay } from '~/core/tools/basics';

import { isFormInFrontEdited } from './openForms';

/** Tells of something that belongs to no screen, once its user is in the middle of nothing. True when he has read it. */
export async function tellWhenFree(title: string, message: string) {
  while (isFormInFrontEdited() || isDialogOpen()) await delay(1000);
  const shownAt = performance.now();
  const isClosed = await ask({ title, message }, [{ text: '知道了', answer: true }]);
  // Nobody reads so fast: that tap was meant for the page beneath.
  return Boolean(isClosed) && !isJustNow(shownAt);
}
