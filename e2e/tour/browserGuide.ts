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
};

/** `arrive` brings the page to where the tour begins. */
export async function browserGuide(page: Page, arrive: () => Promise<unknown>) {
  for (const file of ['navigator', 'inPage']) await page.addInitScript({ path: `e2e/tour/${file}.js` });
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
  return { ...guide, reopen: () => timed(page.evaluate(() => tour.reopen())), timeOfLastMove: () => lastMove };
}
