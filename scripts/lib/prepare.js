const { createHash } = require('node:crypto');
const fs = require('node:fs');
const path = require('node:path');
const { root, run } = require('./run');

const at = (...parts) => path.join(root, ...parts);
const read = file => (fs.existsSync(file) ? fs.readFileSync(file, 'utf8') : '');

/** Installs the packages that the lock file names, unless they are there. */
async function packages() {
  const wanted = createHash('sha256').update(read(at('package-lock.json'))).digest('hex');
  const stamp = at('node_modules', '.installed');
  if (read(stamp) === wanted) return;
  console.log('Installing packages …');
  await run('npm', ['ci', '--no-audit', '--no-fund']);
  fs.writeFileSync(stamp, wanted);
}

const sourceFolders = ['assets', 'auth', 'core', 'img', 'new-app', 'routes', 'services', 'shell', 'tabs'];
const sourceFiles = ['app.json', 'app.config.js', 'babel.config.js', 'global.css', 'index.js', 'metro.config.js', 'package-lock.json'];

function sourceState() {
  const hash = createHash('sha256');
  const add = file => {
    const stat = fs.statSync(file);
    if (stat.isDirectory()) for (const name of fs.readdirSync(file).sort()) add(path.join(file, name));
    else hash.update(file.slice(root.length)).update(fs.readFileSync(file));
  };
  for (const name of [...sourceFolders, ...sourceFiles]) if (fs.existsSync(at(name))) add(at(name));
  for (const name of Object.keys(process.env).sort()) if (name.startsWith('EXPO_PUBLIC_')) hash.update(`${name}=${process.env[name]}`);
  return hash.digest('hex');
}

/** Builds the browser's version into `dist/`, unless it is there and nothing has changed. */
async function webBuild() {
  const wanted = sourceState();
  const stamp = at('dist', '.built');
  if (read(stamp) === wanted) return;
  console.log('Building the app …');
  fs.rmSync(at('dist'), { recursive: true, force: true });
  await run(process.execPath, [at('node_modules/expo/bin/cli'), 'export', '--platform', 'web', '--output-dir', 'dist'], { stdio: ['ignore', 'ignore', 'inherit'] });
  fs.writeFileSync(stamp, wanted);
}

const onPath = name =>
  (process.env.PATH ?? '').split(path.delimiter).map(folder => path.join(folder, name)).find(file => fs.existsSync(file));

const findChromium = () => process.env.CHROMIUM ?? onPath('chromium') ?? onPath('chromium-browser') ?? onPath('google-chrome');

/** The path of a Chromium; installs Debian's when there is none. */
async function chromium() {
  if (findChromium()) return findChromium();
  const sudo = process.getuid?.() === 0 ? [] : ['sudo'];
  const apt = args => run([...sudo, 'apt-get'][0], [...sudo, 'apt-get', ...args].slice(1), { env: { DEBIAN_FRONTEND: 'noninteractive' } });
  console.log('Installing Chromium …');
  await apt(['update', '-qq']);
  await apt(['install', '-y', '-qq', 'chromium', 'fonts-noto-cjk']);
  return findChromium();
}


module.exports = { packages, webBuild, chromium };
