const { getDefaultConfig } = require('expo/metro-config');
const { withUniwindConfig } = require('uniwind/metro');

const config = getDefaultConfig(__dirname);
const resolveDefault = config.resolver.resolveRequest;

config.resolver.blockList = [config.resolver.blockList ?? [], new RegExp(`^${__dirname}/dist[-\\w]*/`)].flat();
config.resolver.resolveRequest = (context, name, platform) => {
  // The package's main entry lacks the helpers under the names that charts import.
  if (name === 'tslib') return { type: 'sourceFile', filePath: require.resolve('tslib/tslib.es6.js') };
  // Two packages bring far more than is used: texts in fifty languages, and animations for gestures that browsers run without.
  if (name === '../locales/index.js' && context.originModulePath.includes('/zod/')) {
    return { type: 'sourceFile', filePath: require.resolve('./core/config/zodLocales.js') };
  }
  if (platform === 'web' && name === 'react-native-reanimated' && context.originModulePath.includes('/react-native-gesture-handler/')) {
    return { type: 'empty' };
  }
  if (platform === 'web' && !process.env.ROUTES && name === 'expo-router/_ctx') {
    return { type: 'sourceFile', filePath: require.resolve('./shell/route-table.web.js') };
  }
  return (resolveDefault ?? context.resolveRequest)(context, name, platform);
};

module.exports = withUniwindConfig(config, { cssEntryFile: './global.css', dtsFile: './uniwind-types.d.ts' });
