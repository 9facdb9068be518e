/**
 * Gets ready what other scripts need: packages, builds of the app and a browser. Packages and
 * builds each leave a stamp with a SHA-256 digest of what they were made from, and are skipped
 * while it still matches. The builds call Expo out of `node_modules`, so `packages` has to come
 * first.
 */
const { createHash } = require('node:crypto');
const fs = require('node:fs');
const path = require('node:path');
const { root, run, runQuietly } = require('./run');

const at = (...parts) => path.join(root, ...parts);
/**
 * A missing file reads as empty text, which equals no digest, so a missing stamp means work to do.
 */
const read = file => (fs.existsSync(file) ? fs.readFileSync(file, 'utf8') : '');

/** Installs the packages that the lock file names, unless they are there. */
async function packages() {
  const wanted = createHash('sha256')
    .update(read(at('package-lock.json')))
    .digest('hex');
  const stamp = at('node_modules', '.installed');
  if (read(stamp) === wanted) return;
  console.log('Installing packages …');
  await run('npm', ['ci', '--no-audit', '--no-fund']);
  // Written last: after a failed install `run` rejects, no new stamp appears and the next call
  // installs again.
  fs.writeFileSync(stamp, wanted);
}

/**
 * With `files`, all that decides whether a build is stale. A change elsewhere starts no new build,
 * so a new source folder has to be added here.
 */
const folders = [
  'assets',
  'auth',
  'core',
  'gallery',
  'img',
  'modules',
  'new-app',
  'public',
  'routes',
  'scripts/bundle',
  'services',
  'shell',
  'tabs',
];
const files = [
  '.env',
  'app.json',
  'app.config.js',
  'babel.config.js',
  'global.css',
  'index.js',
  'metro.config.js',
  'package-lock.json',
  'scripts/importByFunction.js',
];

function sourceState() {
  const hash = createHash('sha256');
  const add = file => {
    // Sorted, because the order of a folder's listing must not change the digest. The path is
    // hashed too, so a renamed file counts as a change.
    if (fs.statSync(file).isDirectory()) for (const name of fs.readdirSync(file).sort()) add(path.join(file, name));
    else hash.update(file.slice(root.length)).update(fs.readFileSync(file));
  };
  for (const name of [...folders, ...files]) if (fs.existsSync(at(name))) add(at(name));
  for (const name of Object.keys(process.env).sort()) if (name.startsWith('EXPO_PUBLIC_')) hash.update(`${name}=${process.env[name]}`);
  return hash.digest('hex');
}

/** Builds for a platform into a folder, unless it is there and nothing has changed. */
async function build(platform, folder, env, more = []) {
  // Taken before the export: an edit made meanwhile is missing from the stamp, so the next call
  // builds again.
  const wanted = sourceState();
  if (read(at(folder, '.built')) === wanted) return;
  // What is being served stays whole until its successor is.
  const next = `${folder}-${process.pid}`;
  const args = [at('node_modules/expo/bin/cli'), 'export', '--platform', platform, '--output-dir', next, ...more];
  const { ok, output } = await runQuietly(process.execPath, args, { env });
  if (!ok) throw new Error(output);
  fs.writeFileSync(at(next, '.built'), wanted);
  // A folder can't be renamed onto one that has files in it, so the old one goes first.
  fs.rmSync(at(folder), { recursive: true, force: true });
  fs.renameSync(at(next), at(folder));
}

const webBuild = () => build('web', 'dist');
const galleryBuild = () => build('web', 'dist-gallery', { ROUTES: 'gallery' });
const emptyBuild = () => build('web', 'dist-empty', { ROUTES: 'scripts/bench/empty' });
// The flows run it without a phone, so it stays text.
const androidBuild = () => build('android', 'dist-android', { EXPO_PUBLIC_ORIGIN: 'http://localhost' }, ['--no-bytecode']);

const onPath = name =>
  (process.env.PATH ?? '')
    .split(path.delimiter)
    .map(folder => path.join(folder, name))
    .find(file => fs.existsSync(file));

const findChromium = () => process.env.CHROMIUM ?? onPath('chromium') ?? onPath('chromium-browser') ?? onPath('google-chrome');

/** The path of a Chromium; installs Debian's when there is none. */
async function chromium() {
  if (findChromium()) return findChromium();
  // Root calls `apt-get` itself, anybody else through `sudo`; where there is no `getuid`, the
  // second is taken.
  const [command, ...before] = process.getuid?.() === 0 ? ['apt-get'] : ['sudo', 'apt-get'];
  const apt = (...args) => run(command, [...before, ...args], { env: { DEBIAN_FRONTEND: 'noninteractive' } });
  console.log('Installing Chromium …');
  await apt('update', '-qq');
  await apt('install', '-y', '-qq', 'chromium', 'fonts-noto-cjk');
  return findChromium();
}

module.exports = { packages, webBuild, galleryBuild, emptyBuild, androidBuild, chromium };
