// `npm run gallery` shows the controls instead of the app, from a routes folder of its own.
const root = process.env.GALLERY ? 'gallery' : 'routes';

// Screens load when first opened in the browser; the phone's bundle holds them all.
const asyncRoutes = { web: true, default: false };

module.exports = ({ config }) => ({
  ...config,
  plugins: [['expo-router', { root, asyncRoutes }], ...config.plugins],
});
