// The whole system on this machine: the app in the browser in front of the local back end.
const { packages, webBuild } = require('./lib/prepare');
const { start } = require('./lib/run');

(async () => {
  await packages();
  console.log('Building the app, unless nothing has changed …');
  await webBuild();
  const server = start(process.execPath, ['--import', 'tsx', 'backend/server.ts']);
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => server.kill(signal));
  server.on('exit', code => process.exit(code ?? 0));
})().catch(error => {
  console.error(error.message);
  process.exit(1);
});
