// The gallery of controls, for one, has a routes folder of its own.
const root = process.env.ROUTES ?? 'routes';

// Screens load when first opened in the browser; the phone's bundle holds them all.
const asyncRoutes = { web: true, default: false };

// Only a build for a local back end may speak plain HTTP.
const usesCleartextTraffic = (process.env.EXPO_PUBLIC_ORIGIN ?? '').startsWith('http:');
const plainHttpHost = process.env.EXPO_PUBLIC_PLAIN_HTTP_HOST;

module.exports = ({ config }) => ({
  ...config,
  version: process.env.EXPO_PUBLIC_VERSION || config.version,
  // The phone takes no upgrade with a lower code, and the app offers every version with a higher one.
  android: { ...config.android, versionCode: Number(process.env.EXPO_PUBLIC_VERSION_CODE || config.android.versionCode) },
  plugins: [
    ['expo-router', { root, asyncRoutes, sitemap: false }],
    ['expo-build-properties', { android: { usesCleartextTraffic } }],
    ...(plainHttpHost && !usesCleartextTraffic ? [['./scripts/withPlainHttpHost.js', plainHttpHost]] : []),
    ...config.plugins,
  ],
});
