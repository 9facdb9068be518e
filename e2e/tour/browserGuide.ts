import type { Page } from '@playwright/test';

import type { Guide } from './tour';
import { patternOf } from './ways';

/** What `inPage.js` offers. Moves give the time until the screen stood. */
declare const tour: {
  begin(): Promise<void>;
  open(names: string[], params?: object): Promise<number>;
  reopen(): Promise<number>;
  tap(pattern: RegExp): Promise<number>;
  write(place: number, text: string): Promise<number>;
  leave(): Promise<number>;
  where(): string;
  texts(): string[];
  illegible(): Promise<string[]>;
};

/** The narrowest that are in use, and low. */
const SMALL_PHONE = { width: 360, height: 640 };

/** `arrive` brings the page to where the tour begins. */
export async function browserGuide(page: Page, arrive: () => Promise<unknown>) {
  for (const file of ['navigator', 'legible', 'inPage']) await page.addInitScript({ path: `e2e/tour/${file}.js` });
  await arrive();
  await page.evaluate(() => tour.begin());

  let lastMove = 0;
  const timed = async (move: Promise<number>) => void (lastMove = await move);
  const guide: Guide = {
    open: (...to) => timed(page.evaluate(args => tour.open(...args), to)),
    take: step =>
      timed(
        Array.isArray(step)
          ? page.evaluate(args => tour.write(...args), step)
          : page.evaluate(pattern => tour.tap(pattern), patternOf(step)),
      ),
    where: () => page.evaluate(() => tour.where()),
    texts: () => page.evaluate(() => tour.texts()),
    leave: async () => void (await page.evaluate(() => tour.leave())),
  };
  /** The texts of the screen that nobody can read on a small phone. */
  async function illegible() {
    const usual = page.viewportSize()!;
    await page.setViewportSize(SMALL_PHONE);
    const faults = await page.evaluate(() => tour.illegible());
    await page.setViewportSize(usual);
    return faults;
  }
  return { ...guide, illegible, reopen: () => timed(page.evaluate(() => tour.reopen())), timeOfLastMove: () => lastMove };
}
