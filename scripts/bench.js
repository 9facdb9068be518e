// Ratios measured side by side in one run, best of several, so that they hold on any machine.
const fs = require('node:fs');
const path = require('node:path');
const { packages, webBuild, galleryBuild, emptyBuild, chromium } = require('./lib/prepare');
const { root, start } = require('./lib/run');

const folders = { app: 'dist', gallery: 'dist-gallery', empty: 'dist-empty' };
const address = { app: 'http://localhost:8071', gallery: 'http://localhost:8072', empty: 'http://localhost:8073' };

/** Ready is a server whose first scripts are compressed. */
async function ready(url) {
  const compressed = async file =>
    (await fetch(url + file, { headers: { 'accept-encoding': 'br' } })).headers.get('content-encoding') === 'br';
  for (let tries = 0; tries < 300; tries++) {
    const page = await fetch(url).then(
      reply => reply.text(),
      () => '',
    );
    const scripts = page.match(/\/_expo\/static\/js\/[^"]+/g) ?? [];
    if (scripts.length && (await Promise.all(scripts.map(compressed))).every(Boolean)) return;
    await new Promise(resolve => setTimeout(resolve, 200));
  }
  throw new Error(`No answer from ${url}`);
}

(async () => {
  await packages();
  await webBuild();
  await galleryBuild();
  await emptyBuild();
  const servers = Object.entries(folders).map(([name, folder]) =>
    start(process.execPath, ['--import', 'tsx', 'backend/server.ts'], {
      stdio: ['ignore', 'ignore', 'inherit'],
      env: { PORT: new URL(address[name]).port, DIST: `${root}/${folder}` },
    }),
  );
  const browser = await require('@playwright/test').chromium.launch({
    executablePath: await chromium(),
    args: [
      '--disable-quic',
      '--no-first-run',
      '--disable-background-networking',
      '--disable-component-update',
      '--disable-sync',
      '--enable-precise-memory-info',
      '--js-flags=--expose-gc',
    ],
  });

  let over = 0;
  try {
    await Promise.all(Object.values(address).map(ready));
    const wanted = process.argv.slice(2);
    const files = fs
      .readdirSync(path.join(__dirname, 'bench'))
      .filter(file => file.endsWith('.js'))
      .sort();
    for (const file of files) {
      for (const { name, aim, measure } of require(`./bench/${file}`)) {
        if (wanted.length && !wanted.includes(name)) continue;
        const ratio = await measure({ browser, ...address });
        const ok = ratio <= aim;
        if (!ok) over++;
        console.log(`${name} ${ratio.toFixed(2)} ${aim} ${ok ? 'ok' : 'over'}`);
      }
    }
  } finally {
    await browser.close();
    servers.forEach(server => server.kill());
  }
  process.exit(over ? 1 : 0);
})().catch(error => {
  console.error(error);
  process.exit(1);
});
