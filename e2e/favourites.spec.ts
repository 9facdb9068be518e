/*
 * Drags one of the user's own services past another in edit mode, saves, and loads the app anew to
 * see the order kept.
 */
import { expect, signIn, test } from './app';
import { keepDown } from './hold';

test('own services can be dragged into order and stay so after a restart', async ({ page }) => {
  await signIn(page);
  await page.getByText('更多', { exact: true }).click();
  await page.getByText('编辑', { exact: true }).click();
  const tile = (name: string) => page.getByTestId('own-services').getByText(name, { exact: true });
  const [from, to] = [await tile('一键报修').boundingBox(), await tile('抢修').boundingBox()];
  await page.mouse.move(from!.x + 10, from!.y - 20);
  await page.mouse.down();
  await keepDown(page, 400); // a shorter touch scrolls
  // The way is split into 20 moves, so that the drag is felt along the path and not just at its
  // end.
  await page.mouse.move(to!.x + 10, to!.y - 20, { steps: 20 });
  await page.mouse.up();
  await page.getByText('完成', { exact: true }).click();

  await page.goto('/');
  const left = async (name: string) => (await page.getByText(name, { exact: true }).boundingBox())?.x ?? 0;
  // Polled, as the tiles may still shift while the home screen loads.
  await expect.poll(async () => (await left('一键报修')) > (await left('抢修'))).toBe(true);
});
