import type { Locator, Page } from '@playwright/test';

/** Between two taps that are both meant, where the second may lie on the spot of the first. */
export const pause = (page: Page) => page.waitForTimeout(700);

/** Two taps on one spot. The second comes once `opened` shows, but dated `gap` ms after the first: the page may have been busy. */
export async function doubleTap(page: Page, control: Locator, gap: number, opened: () => Promise<unknown>) {
  const session = await page.context().newCDPSession(page);
  await control.scrollIntoViewIfNeeded();
  const { x, y, width, height } = (await control.boundingBox())!;
  const tap = async (timestamp: number) => {
    const touchPoints = [{ x: x + width / 2, y: y + height / 2 }];
    await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints, timestamp });
    await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [], timestamp });
  };
  const began = Date.now() / 1000;
  await tap(began);
  await opened();
  await tap(began + gap / 1000);
}
