// Hot reload: the bundler behind the local back end. With --gallery it shows every control instead of the app.
const { packages } = require('./lib/prepare');
const { root, start } = require('./lib/run');

const gallery = process.argv.includes('--gallery');
const port = Number(process.env.PORT ?? (gallery ? 8090 : 8080));
/**
 * The bundler takes the next port, 8081 for the app and 8091 for the gallery, so both can run side
 * by side. With `PORT` set to 3000 it is 3001.
 */
const bundler = port + 1;

(async () => {
  await packages();
  const children = [
    start(process.execPath, [`${root}/node_modules/expo/bin/cli`, 'start', '--web', '--localhost', '--port', String(bundler)], {
      env: { CI: '', BROWSER: 'none', ...(gallery && { ROUTES: 'gallery' }) },
      stdio: ['ignore', 'inherit', 'inherit'],
    }),
    start(process.execPath, [`${root}/node_modules/tsx/dist/cli.mjs`, 'watch', '--clear-screen=false', 'backend/server.ts'], {
      env: { PORT: String(port), DEV_BUNDLER: `http://localhost:${bundler}` },
      stdio: ['ignore', 'inherit', 'inherit'],
    }),
  ];
  // Either signal ends both children, so that no bundler or back end stays behind and holds its
  // port.
  const stop = () => children.forEach(child => child.kill());
  process.on('SIGINT', stop).on('SIGTERM', stop);
})().catch(error => {
  console.error(error.message);
  process.exit(1);
});
