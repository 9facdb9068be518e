/*
 * Turns each leg of the tour into a test that walks its stops and gathers faults from every
 * screen, so one bad screen does not hide the next.
 */
import { accept, expect, signIn, test } from './app';
import { browserGuide } from './tour/browserGuide';
import { legs, walk } from './tour/tour';

/** `SHOTS=folder` leaves a picture of every screen there. */
const { SHOTS } = process.env;

test.use({ permissions: ['geolocation', 'camera'], geolocation: { latitude: 31.3, longitude: 120.62 } });

for (const { name, stops, user, hasConsented } of legs) {
  test(`a browser shows ${name}`, async ({ page }) => {
    test.slow();
    const errors: string[] = [];
    page.on('pageerror', ({ message }) => errors.push(message));
    // A leg with a user starts signed in, one with consent starts after it, and the rest start at
    // the root.
    const guide = await browserGuide(page, () => (user ? signIn(page, user) : hasConsented ? accept(page) : page.goto('/')));
    const faults = await walk(guide, stops, async ({ route }) => {
      if (SHOTS) await page.waitForTimeout(1000).then(() => page.screenshot({ path: `${SHOTS}/${route.replaceAll('/', '_')}.png` }));
      // Emptying the list charges each error to the stop where it was found.
      return [...errors.splice(0), ...(await guide.illegible().catch((error: Error) => [error.message]))];
    });
    expect(faults).toEqual([]);
  });
}
