/**
 * A lint rule that keeps the parts of the project from importing one another freely. For each
 * import, re-export, `require` or call of `fetch` it turns the file and its target into paths from
 * the root. `wrongArrow` then judges the direction between the two, by the part the file belongs
 * to, and `otherWay` the names that a feature takes. Each judge returns a message, or undefined
 * where nothing is wrong.
 */
const fs = require('node:fs');
const path = require('node:path');

const floors = require('./floors');
const otherWays = require('./otherWays');

const root = path.resolve(__dirname, '../..');

const isTest = file => /\.test\.tsx?$|^core\/testing\/|^e2e\//.test(file);
const isAsset = target => /(^|\/)(img|assets)\/|\.css$|^app\.json$/.test(target);
/** The kinds of tickets: plain data, which drives the local back end too. */
const isTicketKind = target => /^services\/[^/]+\/kinds\//.test(target);
const roomOf = file => /^core\/([^/]+)\//.exec(file)?.[1];
/**
 * A higher index may import from a lower one; -1 stands for a room that floors.js does not name.
 */
const floorOf = room => floors.findIndex(rooms => rooms.includes(room));
/**
 * The feature's folder: `services/news/NewsList` gives `services/news`, `tabs/slice.ts` gives
 * `tabs`, and a path in core gives undefined.
 */
const featureOf = file => /^(services\/[^/]+|new-app\/features\/[^/]+|new-app\/main|tabs|auth|shell)\//.exec(file)?.[1];

/**
 * The names become paths without an extension, `offered` of `services/news` becoming
 * `services/news/offered`, to be compared with the import as it is written. Without a list the
 * feature offers nothing.
 */
function offersOf(feature) {
  const list = path.join(root, feature, 'offers.json');
  return fs.existsSync(list) ? JSON.parse(fs.readFileSync(list, 'utf8')).map(name => `${feature}/${name}`) : [];
}

/** A module of the project as its path from the root; nothing for a package. */
function resolve(file, source) {
  if (source.startsWith('~/')) return path.posix.normalize(source.slice(2));
  if (source.startsWith('.')) return path.posix.join(path.posix.dirname(file), source);
}

function fromCore(room, target) {
  const other = roomOf(target);
  if (!other) return 'Core knows no feature: let the feature register what core must know.';
  if (floorOf(room) < 0) return `Give core/${room} its floor in scripts/lint/floors.js.`;
  // Rooms on the same floor may not import each other either; only a room's own modules are
  // exempt.
  if (other !== room && floorOf(other) >= floorOf(room)) return `core/${other} does not lie below core/${room} (scripts/lint/floors.js).`;
}

function fromFeature(feature, target) {
  const other = featureOf(target);
  if (/^(routes|gallery|scripts|e2e)\//.test(target)) return 'Routes, gallery and scripts import features, never the other way round.';
  if (other && other !== feature && !offersOf(other).includes(target)) return `${other}/offers.json does not name this module.`;
}

function fromBackEnd(target) {
  if (featureOf(target) && !isTicketKind(target)) return 'The local back end knows no feature.';
  if (roomOf(target) === 'ticket' && !target.startsWith('core/ticket/model/'))
    return 'Of core/ticket, the local back end stands on the model alone.';
}

/** Why a file may not import a module of the project, if it may not. */
function wrongArrow(file, target) {
  // The order counts. Tests and assets are let through before any other question, and
  // `core/testing` is refused below before `fromCore` could take it for an ordinary room.
  if (isTest(file) || isAsset(target)) return undefined;
  if (file.startsWith('backend/')) return fromBackEnd(target);
  if (/^(backend|core\/testing)\//.test(target) && !file.startsWith('scripts/')) return 'Only tests know the local back end.';
  if (roomOf(file)) return fromCore(roomOf(file), target);
  if (featureOf(file)) return fromFeature(featureOf(file), target);
}

/** Why a feature may not take these names from a module, if it may not. */
function otherWay(file, module, imported) {
  if (isTest(file) || !featureOf(file)) return undefined;
  // The first row that fits wins. A row without `names` covers whatever is taken from the module,
  // and "*" meets any row, since it may include the name in question. An empty list, as type
  // imports give, meets none.
  const way = otherWays.find(
    ({ modules, names, except = [] }) =>
      modules.includes(module) &&
      imported.some(name => !names || name === '*' || names.includes(name)) &&
      !except.some(allowed => (typeof allowed === 'string' ? file.startsWith(allowed) : allowed.test(file))),
  );
  return way && `Use ${way.instead} (scripts/lint/otherWays.js).`;
}

/** The values that a statement takes from its module; "*" where that is not known. */
function importedNames({ specifiers, importKind, exportKind }) {
  if (importKind === 'type' || exportKind === 'type') return [];
  if (!specifiers?.length) return ['*'];
  // Gives the name in the module, not the local one: `{ fetch as send }` counts as `fetch`.
  // Default and namespace imports have no such name and become "*".
  return specifiers.filter(({ importKind: kind }) => kind !== 'type').map(({ imported }) => imported?.name ?? '*');
}

const isFetch = ({ name, object, property }) =>
  name === 'fetch' || (['globalThis', 'window'].includes(object?.name) && property.name === 'fetch');

const arrows = {
  create(context) {
    const file = path.relative(root, context.filename).split(path.sep).join('/');
    const check = (node, source) => {
      // Exports of the file's own names have no source, and a computed path can't be resolved.
      if (typeof source?.value !== 'string') return;
      const target = resolve(file, source.value);
      // Type imports escape `otherWay` alone; the direction is checked for them as well. A package
      // has no target and goes by its name.
      const message = (target && wrongArrow(file, target)) || otherWay(file, target ?? source.value, importedNames(node));
      if (message) context.report({ node: source, message });
    };
    const bySource = node => check(node, node.source);
    return {
      ImportDeclaration: bySource,
      ImportExpression: bySource,
      ExportAllDeclaration: bySource,
      ExportNamedDeclaration: bySource,
      CallExpression(node) {
        if (node.callee.name === 'require') check(node, node.arguments[0]);
        // A call has no module, so it is looked up under the name `fetch`, as if everything were
        // taken from it.
        const message = isFetch(node.callee) && otherWay(file, 'fetch', ['*']);
        if (message) context.report({ node, message });
      },
    };
  },
};

module.exports = { meta: { name: 'house' }, rules: { arrows } };
