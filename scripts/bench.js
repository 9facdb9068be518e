// Ratios measured side by side in one run, by medians, so that they hold on any machine. `npm run bench -- list tree` runs these alone.
// A file of `bench/` exports its lines, `{ name, aim, needs, measure }`. `needs` names builds of the table below;
// `measure` gets `browser` and, under each build's name, the address of a back end that serves it.
const { once } = require('node:events');
const fs = require('node:fs');
const path = require('node:path');
const { packages, webBuild, galleryBuild, emptyBuild, androidBuild, chromium } = require('./lib/prepare');
const quietChromium = require('./lib/quietChromium.json');
const { root, start } = require('./lib/run');

const builds = {
  app: { build: webBuild, folder: 'dist' },
  gallery: { build: galleryBuild, folder: 'dist-gallery' },
  empty: { build: emptyBuild, folder: 'dist-empty' },
  phone: { build: androidBuild, folder: 'dist-android' },
};

function linesNamed(wanted) {
  const files = fs.readdirSync(path.join(__dirname, 'bench')).filter(file => file.endsWith('.js'));
  const lines = files.sort().flatMap(file => require(`./bench/${file}`));
  const names = lines.map(({ name }) => name);
  const unknown = wanted.find(name => !names.includes(name));
  if (unknown) throw new Error(`There is no line ${unknown}, only ${names.join(', ')}.`);
  return lines.filter(({ name }) => !wanted.length || wanted.includes(name));
}

/** A back end compresses a new build's scripts in the background. */
async function compressed(folder) {
  const scripts = path.join(root, folder, '_expo/static/js/web');
  const isWaiting = name => name.endsWith('.js') && !fs.existsSync(path.join(scripts, `${name}.br`));
  for (let tries = 0; fs.existsSync(scripts) && fs.readdirSync(scripts).some(isWaiting); tries++) {
    if (tries === 600) throw new Error(`The scripts of ${folder} were not compressed.`);
    await new Promise(resolve => setTimeout(resolve, 200));
  }
}

/** The address of a back end that lives as long as this process. */
async function serve(folder) {
  const server = start(process.execPath, ['--import', 'tsx', 'backend/server.ts'], {
    stdio: ['ignore', 'pipe', 'inherit'],
    env: { PORT: '0', DIST: path.join(root, folder) },
  });
  process.once('exit', () => server.kill());
  const [greeting] = await once(server.stdout, 'data');
  await compressed(folder);
  return /http:\S+/.exec(String(greeting))[0];
}

(async () => {
  await packages();
  const lines = linesNamed(process.argv.slice(2));
  const addresses = {};
  for (const name of new Set(lines.flatMap(({ needs }) => needs))) {
    await builds[name].build();
    addresses[name] = await serve(builds[name].folder);
  }
  const browser = await require('@playwright/test').chromium.launch({
    executablePath: await chromium(),
    args: [
      ...quietChromium,
      '--enable-precise-memory-info',
      '--js-flags=--expose-gc',
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
    ],
  });

  let over = 0;
  try {
    for (const { name, aim, measure } of lines) {
      // One line's failure leaves the others their turn.
      const ratio = await measure({ browser, ...addresses }).catch(error => (console.error(error), NaN));
      const ok = ratio <= aim;
      if (!ok) over++;
      console.log(`${name} ${ratio.toFixed(2)} ${aim} ${ok ? 'ok' : 'over'}`);
    }
  } finally {
    await browser.close();
  }
  process.exit(over ? 1 : 0);
})().catch(error => {
  console.error(error);
  process.exit(1);
});
