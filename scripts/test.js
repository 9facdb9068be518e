// Everything that must hold before a change lands, on a machine with nothing but Node and npm.
const { packages, webBuild, androidBuild, chromium } = require('./lib/prepare');
const { root, runQuietly } = require('./lib/run');

const bin = name => `${root}/node_modules/.bin/${name}`;
const results = [];

async function step(name, work) {
  const began = Date.now();
  const { ok, output } = await work();
  results.push(ok);
  console.log(`\n== ${name}: ${ok ? 'ok' : 'FAILED'} (${Math.round((Date.now() - began) / 1000)} s)`);
  console.log(ok ? output.trimEnd().split('\n').slice(-6).join('\n') : output);
  return ok;
}

const built = build =>
  build().then(
    () => ({ ok: true, output: '' }),
    error => ({ ok: false, output: error.message }),
  );

(async () => {
  await packages();
  await step('format', () => runQuietly(bin('oxfmt'), ['--check']));
  await step('lint', () => runQuietly(bin('oxlint'), ['--deny-warnings']));
  await step('types', () => runQuietly(bin('tsc'), ['--noEmit']));

  // The builds and the unit tests share the machine; the flows get it to themselves, since they measure waits.
  const browser = chromium();
  await Promise.all([
    step('unit tests', () => runQuietly(bin('jest'), ['--maxWorkers=6'])),
    step('web build', () => built(webBuild)).then(() => step('Android bundle', () => built(androidBuild))),
  ]);
  const CHROMIUM = await browser;
  // What is left in the shell from a run by hand would narrow the tour, or turn the flows to another app than the one just built.
  const env = { CHROMIUM, TOUR: undefined, SHOTS: undefined, DIST: undefined, DEV_BUNDLER: undefined };
  await step('browser flows', () => runQuietly(bin('playwright'), ['test'], { env }));

  const failed = results.filter(ok => !ok).length;
  console.log(`\nsteps: ${results.length - failed} passed, ${failed} failed`);
  process.exit(failed ? 1 : 0);
})().catch(error => {
  console.error(error.message);
  process.exit(1);
});
