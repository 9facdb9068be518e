const { getDefaultConfig } = require('expo/metro-config');
const path = require('node:path');
const { withUniwindConfig } = require('uniwind/metro');

const withSplitScripts = require('./scripts/bundle/withSplitScripts');

const config = getDefaultConfig(__dirname);
const resolveDefault = config.resolver.resolveRequest;

// Settings are written into the code, so what was built with others can't be used again.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith('EXPO_PUBLIC_'));
config.cacheVersion = JSON.stringify(settings.sort());

// The phone runs a module when something of it is first used. One that works by being loaded needs a bare `import './module'`.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (entries, options, ...more) => {
  const { transform, ...rest } = await getTransformOptions(entries, options, ...more);
  return { ...rest, transform: { ...transform, inlineRequires: options.platform === 'android' } };
};

const file = name => ({ type: 'sourceFile', filePath: path.join(__dirname, name) });
const nothing = { type: 'empty' };

/** Packages bring far more than is used, and the bundler leaves nothing out by itself. */
function slimmer(name, importer, platform) {
  if (importer.includes('/zod/')) {
    // Texts in fifty languages, a compiler, and JSON Schema.
    if (name === '../locales/index.js') return file('core/config/zodLocales.js');
    if (/\/(compile|from-json-schema|json-schema-processors|json-schema-generator)\.js$/.test(name)) return nothing;
  }
  if (name === 'culori') return file('scripts/bundle/culori.js');
  if (name.startsWith('culori/src/')) return file(`node_modules/${name}`);
  // Browsers run gestures without animations, but for a row that is swiped.
  const isGesture = /\/react-native-gesture-handler\/(?!.*ReanimatedSwipeable)/.test(importer);
  if (platform === 'web' && name === 'react-native-reanimated' && isGesture) return nothing;
}

config.resolver.blockList = [config.resolver.blockList ?? [], new RegExp(`^${__dirname}/dist[-\\w]*/`)].flat();
config.resolver.resolveRequest = (context, name, platform) => {
  // The package's main entry lacks the helpers under the names that charts import.
  if (name === 'tslib') return file('node_modules/tslib/tslib.es6.js');
  if (platform === 'web' && !process.env.ROUTES && name === 'expo-router/_ctx') return file('shell/route-table.web.js');
  return slimmer(name, context.originModulePath, platform) ?? (resolveDefault ?? context.resolveRequest)(context, name, platform);
};

module.exports = withUniwindConfig(withSplitScripts(config), { cssEntryFile: './global.css', dtsFile: './uniwind-types.d.ts' });
