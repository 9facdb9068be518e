// What `import()` becomes in the browser's build. Expo's own would run a module as soon as it is there,
// which fails for good while another of its scripts is still on its way.
const load = place => globalThis.__loadBundleAsync(`/_expo/static/js/web/late-${globalThis.lateScripts[place]}.js`);

module.exports = async (id, places) => {
  await Promise.all(places[id].map(load));
  return require.importAll(id);
};
