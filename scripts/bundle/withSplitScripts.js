const { Chunk } = require('@expo/metro-config/build/serializer/serializeChunks');
const { createHash } = require('node:crypto');
const path = require('node:path');

const planScripts = require('./planScripts');

const FOLDER = '_expo/static/js/web';

const codeOf = module => module.output[0].data.code;
// Short, since the first script names all others.
const digest = text => createHash('sha256').update(text).digest('hex').slice(0, 10);

/** Code that runs before any module. */
const prelude = code => ({
  path: '__lateScripts',
  dependencies: new Map(),
  getSource: () => Buffer.from(code),
  output: [{ type: 'js/script/virtual', data: { code, lineCount: 1, map: [] } }],
});

async function writeScripts(config, entryFile, preModules, graph, options) {
  const imports = isLate => module =>
    [...module.dependencies.values()]
      .filter(({ data }) => Boolean(data.data.asyncType) === isLate)
      .flatMap(({ absolutePath }) => graph.dependencies.get(absolutePath) ?? []);
  const { first, late, needs } = planScripts({
    entry: graph.dependencies.get(entryFile),
    importsOf: imports(false),
    lateImportsOf: imports(true),
    sizeOf: module => codeOf(module).length,
  });

  // Where Expo writes the address of one script beside an `import()`, `importLate.js` finds the places of several.
  const places = Object.fromEntries([...needs].map(([target, list]) => [target.path, list]));
  const write = async (modules, { before, nameOf }) => {
    const chunk = new Chunk(before ? entryFile : modules[0].path, new Set(modules), graph, options, !before, false, !!before);
    chunk.preModules = new Set(before);
    chunk.getComputedPathsForAsyncDependencies = () => places;
    const { code } = chunk.serializeToCodeWithTemplates(config.serializer, { skipWrapping: false, computedAsyncModulePaths: places });
    const id = digest(code);
    const filename = `${FOLDER}/${nameOf(id)}`;
    const files = await chunk.serializeToAssetsAsync(config.serializer, null, new Map([[chunk, filename]]), options.serializerOptions);
    return { id, filename, files };
  };

  const lateScripts = await Promise.all(late.map(modules => write(modules, { nameOf: id => `late-${id}.js` })));
  const table = prelude(`globalThis.lateScripts=${JSON.stringify(lateScripts.map(({ id }) => id))};`);
  const firstScript = await write([...first.keys()], { before: [...preModules, table], nameOf: id => `first-${id}.js` });

  const name = module => path.relative(options.projectRoot, module.path);
  const contents = [...first].map(([module, importer]) => ({ name: name(module), by: importer && name(importer), code: codeOf(module) }));
  return { files: [firstScript, ...lateScripts].flatMap(({ files }) => files), contents };
}

/**
 * Expo puts all that two late screens share into one script that every visit waits for, so the first load would grow with each
 * screen. For the browser's build this keeps Expo's styles and pictures, and cuts the scripts by who needs them.
 */
module.exports = function withSplitScripts(config) {
  const serialize = config.serializer.customSerializer;
  const { resolveRequest } = config.resolver;

  config.resolver.resolveRequest = (context, name, platform) =>
    platform === 'web' && !context.dev && name === config.transformer.asyncRequireModulePath
      ? { type: 'sourceFile', filePath: require.resolve('./importLate.js') }
      : resolveRequest(context, name, platform);

  const customSerializer = async (entryFile, preModules, graph, options) => {
    if (graph.transformOptions.platform !== 'web' || !options.serializerOptions?.splitChunks || options.dev) {
      return serialize(entryFile, preModules, graph, options);
    }
    const inOnePiece = { ...options, serializerOptions: { ...options.serializerOptions, splitChunks: false, includeSourceMaps: false } };
    const { artifacts, assets } = await serialize(entryFile, preModules, graph, inOnePiece);
    const { files, contents } = await writeScripts(config, entryFile, preModules, graph, options);
    const report = { type: 'json', filename: '.first-load.json', metadata: {}, source: JSON.stringify(contents) };
    return { artifacts: [...files, ...artifacts.filter(({ type }) => type !== 'js'), report], assets };
  };
  // By the properties of its own serializer Expo knows it.
  config.serializer.customSerializer = Object.assign(customSerializer, serialize);
  return config;
};
