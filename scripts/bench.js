// Ratios measured side by side in one run, best of several, so that they hold on any machine.
const fs = require('node:fs');
const path = require('node:path');
const { packages, webBuild, galleryBuild, chromium } = require('./lib/prepare');
const { start } = require('./lib/run');

const ports = { app: 8071, gallery: 8072 };

async function answers(url) {
  for (let tries = 0; tries < 100; tries++) {
    if (await fetch(url).then(reply => reply.ok, () => false)) return;
    await new Promise(resolve => setTimeout(resolve, 100));
  }
  throw new Error(`No answer from ${url}`);
}

(async () => {
  await packages();
  await webBuild();
  await galleryBuild();
  const serve = (port, folder) =>
    start(process.execPath, ['--import', 'tsx', 'backend/server.ts'], { stdio: ['ignore', 'ignore', 'inherit'], env: { PORT: String(port), DIST: folder } });
  const servers = [serve(ports.app, 'dist'), serve(ports.gallery, 'dist-gallery')];
  const browser = await require('@playwright/test').chromium.launch({
    executablePath: await chromium(),
    args: ['--disable-quic', '--no-first-run', '--disable-background-networking', '--disable-component-update', '--disable-sync', '--enable-precise-memory-info', '--js-flags=--expose-gc'],
  });
  const tools = { browser, app: `http://localhost:${ports.app}`, gallery: `http://localhost:${ports.gallery}` };

  let over = 0;
  try {
    await Promise.all([answers(tools.app), answers(tools.gallery)]);
    const wanted = process.argv.slice(2);
    const files = fs.readdirSync(path.join(__dirname, 'bench')).filter(file => file.endsWith('.js')).sort();
    for (const file of files) {
      for (const { name, aim, measure } of require(`./bench/${file}`)) {
        if (wanted.length && !wanted.includes(name)) continue;
        const ratio = await measure(tools);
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
