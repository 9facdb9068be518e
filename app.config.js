// Screens load when first opened in the browser; the phone's bundle holds them all.
module.exports = ({ config }) => ({
  ...config,
  plugins: config.plugins.map(plugin =>
    Array.isArray(plugin) && plugin[0] === 'expo-router'
      ? ['expo-router', { ...plugin[1], asyncRoutes: { web: true, default: false } }]
      : plugin,
  ),
});
