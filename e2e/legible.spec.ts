/*
 * Runs the page script legible.js against small pieces of markup and compares the faults that
 * illegibleTexts reports with those expected. Each row of the table is loaded into an empty page
 * with the script added, then evaluated in the browser. Most rows come in pairs that differ in one
 * property, so the table fixes where a text stops being readable.
 */
import { expect, test } from '@playwright/test';

declare const illegibleTexts: () => string[];

const box = 'position: relative; width: 100px; height: 30px; overflow: hidden;';
/**
 * Eleven characters at 16px need about 176px, so this fits on one line neither in the 100px box
 * nor in the 80px inputs.
 */
const LONG = '一期生产厂房东侧变压器';

test.use({ viewport: { width: 360, height: 640 } });

test('a text counts as illegible only if no scrolling brings it out', async ({ page }) => {
  const faultsOf = async (html: string) => {
    await page.setContent(`<body style="margin: 0; height: 100vh; overflow: hidden; font: 16px sans-serif">${html}`);
    await page.addScriptTag({ path: 'e2e/tour/legible.js' });
    return page.evaluate(() => illegibleTexts());
  };
  const cover = '<i style="position: absolute; inset: 0; background: red"></i>';
  const scrolling = 'height: 100px; overflow: auto';
  // Hides the lowest 40px of the 100px scroller. A last line directly at the end can't be scrolled
  // above it, but 60px of further content lets it rise clear.
  const bar = '<p style="position: absolute; top: 60px; height: 40px; width: 100%; margin: 0; background: white"></p>';

  // A row without a second entry expects an empty list. The others expect exactly one fault
  // containing that phrase, so a second report for the same markup fails too.
  for (const [html, fault] of [
    [`<div style="${box} white-space: nowrap">${LONG}</div>`, 'is cut'],
    [`<div style="${box} white-space: nowrap; text-overflow: ellipsis">${LONG}</div>`],
    [`<div style="${box}"><p style="margin-top: 40px">${LONG}</p></div>`, 'is out of reach'],
    [`<div style="${box} overflow: auto"><p style="margin-top: 40px">${LONG}</p></div>`],
    [`<div style="${box}"><b>电压</b>${cover}</div>`, 'lies under'],
    [`<div style="${box}"><b>电压</b>${cover.replace('red', 'transparent')}</div>`],
    [`<div style="${scrolling}"><p style="height: 200px">甲</p>乙</div>${bar}`, 'lies under'],
    [`<div style="${scrolling}"><p style="height: 200px">甲</p>乙<p style="height: 60px"></p></div>${bar}`],
    [
      `<div style="${box} white-space: nowrap"><b style="position: absolute">电压</b><b style="position: absolute; left: 20px">电流</b></div>`,
      'runs into',
    ],
    [`<input readonly value="${LONG}" style="width: 80px">`, 'is cut'],
    [`<input value="${LONG}" style="width: 80px">`],
  ] as const)
    expect(await faultsOf(html), html).toEqual(fault ? [expect.stringContaining(fault)] : []);
});
