/**
 * Draws one photo in the browser, writes it to a temporary folder under 20 names and gives them
 * all to the gallery's file chooser. Each round starts from a reloaded page and keeps its longest
 * task; the median of the rounds is divided by 100 ms, so 120 ms gives 1.2.
 */
const { mkdtemp, rm, writeFile } = require('node:fs/promises');
const { tmpdir } = require('node:os');
const { join } = require('node:path');
const { median } = require('es-toolkit');

const PHOTOS = 20;
const SIZE = 3 * 1024 * 1024;
const LONGEST = 100;
const ROUNDS = 3;

/** A picture of 12 million pixels, as a phone takes it. */
async function drawPhoto() {
  const canvas = new OffscreenCanvas(4000, 3000);
  const context = canvas.getContext('2d');
  // Many random patches keep the JPEG from shrinking to almost nothing, as one flat colour would.
  for (let at = 0; at < 20_000; at++) {
    context.fillStyle = `hsl(${Math.random() * 360} 60% 50%)`;
    context.fillRect(Math.random() * 4000, Math.random() * 3000, 90, 60);
  }
  const photo = await canvas.convertToBlob({ type: 'image/jpeg', quality: 0.8 });
  // A plain array of numbers survives the way from the page to Node, where Buffer.from takes it.
  return [...new Uint8Array(await photo.arrayBuffer())];
}

async function makePhotos(page, folder) {
  const photo = Buffer.from(await page.evaluate(drawPhoto));
  // The padding below fills up to SIZE, and Buffer.alloc refuses a negative length.
  if (photo.length > SIZE) throw new Error(`The photo has ${photo.length} bytes`);
  const files = Array.from({ length: PHOTOS }, (_, at) => join(folder, `photo-${at}.jpg`));
  // What follows a picture's end is not looked at.
  const content = Buffer.concat([photo, Buffer.alloc(SIZE - photo.length)]);
  await Promise.all(files.map(file => writeFile(file, content)));
  return files;
}

/** The longest time in which the page does not answer while 20 photos of 3 MB are picked and uploaded, over 100 ms. */
async function measure({ browser, gallery }) {
  const folder = await mkdtemp(join(tmpdir(), 'photos-'));
  const page = await browser.newPage({ viewport: { width: 390, height: 844 } });
  try {
    await page.goto(`${gallery}/media-wall`);
    const files = await makePhotos(page, folder);
    const longest = [];
    for (let round = 0; round < ROUNDS; round++) {
      // Clears the last round's photos, observer and task list.
      await page.reload();
      const add = page.getByLabel('添加附件').last();
      await add.waitFor();
      await page.waitForTimeout(1000);
      // Waits for the chooser from before the click, so that its event cannot slip by.
      const [chooser] = await Promise.all([page.waitForEvent('filechooser'), add.click()]);
      await page.evaluate(() => {
        // Shorter tasks are not reported.
        globalThis.tasks = [50];
        new PerformanceObserver(list => globalThis.tasks.push(...list.getEntries().map(({ duration }) => duration))).observe({
          type: 'longtask',
        });
      });
      await chooser.setFiles(files);
      // Splitting gives one part more than there are matches: 20 names make 21 parts.
      await page.waitForFunction(count => document.body.innerText.split('/photo-').length > count, PHOTOS);
      await page.waitForTimeout(1000);
      longest.push(await page.evaluate(() => Math.max(...globalThis.tasks)));
    }
    return median(longest) / LONGEST;
  } finally {
    await page.close();
    await rm(folder, { recursive: true });
  }
}

module.exports = [{ name: 'photos', aim: 1, needs: ['gallery'], measure }];
