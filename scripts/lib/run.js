const { spawn } = require('node:child_process');
const path = require('node:path');

const root = path.resolve(__dirname, '../..');

// The tools would otherwise ask questions, look for updates and report home.
const quiet = { CI: '1', EXPO_OFFLINE: '1', EXPO_NO_TELEMETRY: '1', EXPO_NO_DEPENDENCY_VALIDATION: '1' };

/** Starts a command in the project's folder; its output is shown as it comes. */
function start(command, args, { env, ...options } = {}) {
  return spawn(command, args, { cwd: root, stdio: 'inherit', env: { ...process.env, ...quiet, ...env }, ...options });
}

/** Runs a command to its end; rejects when it fails. */
function run(command, args, options) {
  return new Promise((resolve, reject) => {
    const child = start(command, args, options);
    child.on('error', reject);
    child.on('exit', code => (code === 0 ? resolve() : reject(new Error(`${[command, ...args].join(' ')} ended with ${code}`))));
  });
}

/** Runs a command and hands its output over at the end, so that steps side by side stay readable. */
function runQuietly(command, args, options) {
  return new Promise(resolve => {
    const child = start(command, args, { ...options, stdio: ['ignore', 'pipe', 'pipe'] });
    let output = '';
    child.stdout.on('data', text => (output += text));
    child.stderr.on('data', text => (output += text));
    child.on('error', error => resolve({ ok: false, output: output + error.message }));
    child.on('exit', code => resolve({ ok: code === 0, output }));
  });
}

module.exports = { root, start, run, runQuietly };
