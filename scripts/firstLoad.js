// What the browser loads before anything shows, by package and folder, and which import brings each in.
// With a text, the modules whose paths hold it, and the whole way from the entry to the first of them.
const fs = require('node:fs');
const { brotliCompressSync, constants } = require('node:zlib');
const { groupBy } = require('es-toolkit');
const { packages, webBuild } = require('./lib/prepare');
const { root } = require('./lib/run');

const compressed = modules =>
  brotliCompressSync(modules.map(({ code }) => code).join('\n'), { params: { [constants.BROTLI_PARAM_QUALITY]: 11 } }).length;
const kilobytes = bytes => `${(bytes / 1000).toFixed(1).padStart(6)} KB`;
const homeOf = ({ name }) => /.*node_modules\/((@[^/]+\/)?[^/]+)/.exec(name)?.[1] ?? name.split('/').slice(0, -1).slice(0, 2).join('/');

/** Each group is compressed alone, so the rows add up to more than the whole. */
function list(modules, keyOf) {
  const rows = Object.entries(groupBy(modules, keyOf)).map(([key, group]) => ({ key, size: compressed(group), by: group[0].by }));
  for (const { key, size, by } of rows.sort((one, other) => other.size - one.size)) {
    console.log(`${kilobytes(size)}  ${key.padEnd(44)} ${by ? `← ${by}` : ''}`);
  }
}

(async () => {
  const [wanted] = process.argv.slice(2);
  await packages();
  await webBuild();
  const modules = JSON.parse(fs.readFileSync(`${root}/dist/.first-load.json`, 'utf8'));
  if (!wanted) return list(modules, homeOf);

  const found = modules.filter(({ name }) => name.includes(wanted));
  if (!found.length) return console.log(`Nothing of ${wanted} is in the first load.`);
  list(found, ({ name }) => name);
  console.log();
  for (let module = found[0]; module; module = modules.find(({ name }) => name === module.by)) console.log(`← ${module.name}`);
})().catch(error => {
  console.error(error.message);
  process.exit(1);
});
