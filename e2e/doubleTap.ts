import type { Locator, Page } from '@playwright/test';

/** Between two taps that are both meant, where the second may lie on the spot of the first. */
export const pause = (page: Page) => page.waitForTimeout(700);

/**
 * Two taps on one spot, or the second on another control. It comes once `opened` shows, but dated `gap` ms after the first: the page
 * may have been busy.
 */
export async function doubleTap(page: Page, control: Locator, gap: number, opened: () => Promise<unknown>, second = control) {
  const session = await page.context().newCDPSession(page);
  const middleOf = async (one: Locator) => {
    await one.scrollIntoViewIfNeeded();
    const { x, y, width, height } = (await one.boundingBox())!;
    return { x: x + width / 2, y: y + height / 2 };
  };
  const [at, next] = [await middleOf(control), await middleOf(second)];
  const tap = async (place: typeof at, timestamp: number) => {
    const touchPoints = [place];
    await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp });
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  };
  const began = Date.now() / 1000;
  await tap(at, began);
  await opened();
  await tap(next, began + gap / 1000);
}
