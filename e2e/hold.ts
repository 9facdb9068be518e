import type { Locator, Page } from '@playwright/test';

/** Keeps the finger down by the page's own timers, and in steps as the app counts them: a busy page has then felt the whole press. */
export const keepDown = (page: Page, time: number) =>
  page.evaluate(async steps => {
    for (let step = 0; step < steps; step++) await new Promise(resolve => setTimeout(resolve, 100));
  }, time / 100);

/** A long press. */
export async function hold(target: Locator) {
  const page = target.page();
  await target.hover();
  await page.mouse.down();
  await keepDown(page, 800);
  await page.mouse.up();
}
