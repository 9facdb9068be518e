// Draws the app's named pictures: node scripts/icons for those that are missing,
// node scripts/icons <start of their path> for these anew.
const { existsSync, mkdirSync, readdirSync, writeFileSync } = require('node:fs');
const { dirname, join } = require('node:path');
const { chromium: playwright } = require('@playwright/test');
const { chromium } = require('../lib/prepare');
const { drawings, ...home } = require('./pictures');
const { draw } = require('./draw');
const { png } = require('./png');
const { shapes } = require('./shapes');

const root = join(__dirname, '../..');

const [only] = process.argv.slice(2);

const fileAt = ({ file }, scale) => join(root, `${file}${scale > 1 ? `@${scale}x` : ''}.png`);
const isWanted = only ? ({ file }) => file.startsWith(only) : picture => !existsSync(fileAt(picture, 1));

/** The pictures of the homes, then those that only a feature's own screens show. */
const tables = [
  { ...home, scenes: require('./scenes') },
  ...readdirSync(join(__dirname, 'features')).map(file => require(`./features/${file}`)),
];

function* pictures({ tiles = {}, sizes = {}, tabs = {}, scenes = {} }) {
  for (const [folder, icons] of Object.entries(tiles))
    for (const [name, [color, composition]] of Object.entries(icons))
      yield { file: `${folder}/${name}`, size: sizes[folder] ?? 44, color, svg: draw(color, composition) };
  for (const [folder, { endings, shapes: named }] of Object.entries(tabs))
    for (const [name, composition] of Object.entries(named))
      for (const selected of [false, true])
        yield {
          file: `${folder}/${name}${endings[Number(selected)]}`,
          size: 26,
          color: '#8C8C8C',
          svg: draw('#8C8C8C', composition, selected),
        };
  for (const [file, { width, height, color, svg }] of Object.entries(scenes))
    yield { file, width, height, color, svg: `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${svg}</svg>` };
}

/** In the browser: the picture's pixels. */
async function paint({ svg, width, height }) {
  const image = new Image();
  image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg.replace('<svg ', `<svg width="${width}" height="${height}" `))}`;
  await image.decode();
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext('2d');
  context.drawImage(image, 0, 0, width, height);
  return Array.from(context.getImageData(0, 0, width, height).data);
}

/** Faint pixels come back in a slightly wrong colour; where there is only one, it is known. */
function recolour(pixels, color, strengths) {
  const [red, green, blue] = Buffer.from(color.slice(1), 'hex');
  for (let at = 0; at < pixels.length; at += 4)
    pixels.set([red, green, blue, Math.round((Math.round((pixels[at + 3] / 255) * strengths) / strengths) * 255)], at);
}

async function main() {
  writeFileSync(join(root, 'new-app/main/entrypointPictures.ts'), components());
  const wanted = tables.flatMap(table => [...pictures(table)]).filter(isWanted);
  console.log(`${wanted.length} pictures to draw`);
  if (!wanted.length) return;
  const browser = await playwright.launch({ executablePath: await chromium() });
  const page = await browser.newPage();
  for (const picture of wanted) {
    const { size, width = size, height = size, color, svg } = picture;
    for (const scale of [1, 2, 3]) {
      const [w, h] = [width * scale, height * scale];
      const pixels = Buffer.from(await page.evaluate(paint, { svg, width: w, height: h }));
      // An icon looks the same with 32 strengths of its colour, and is a third smaller.
      if (color) recolour(pixels, color, size ? 32 : 255);
      const target = fileAt(picture, scale);
      mkdirSync(dirname(target), { recursive: true });
      writeFileSync(target, png(w, h, pixels));
    }
  }
  await browser.close();
}

/** The entrypoints' pictures as paths, for a component that draws them in any size. */
function components() {
  const rows = Object.entries(drawings).map(([name, [color, composition]]) => {
    const parts = composition.split(' ').map(shape => shapes[shape]);
    const join = (...keys) => parts.flatMap(part => keys.map(key => part[key] ?? '')).join('');
    return `export const ${name} = vectorPicture('${color}', '${join('body')}', '${join('line', 'apart')}');`;
  });
  return `// Written by scripts/icons; change the drawings there.\nimport { vectorPicture } from './vectorPicture';\n\n${rows.join('\n')}\n`;
}

void main();
