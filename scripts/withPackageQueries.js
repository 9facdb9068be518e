const { withAndroidManifest } = require('expo/config-plugins');

const view = scheme => ({ action: [{ $: { 'android:name': 'android.intent.action.VIEW' } }], data: [{ $: { 'android:scheme': scheme } }] });

/** Since Android 11 the system hides the apps that open an address, unless the manifest names its scheme. */
module.exports = (config, schemes) =>
  withAndroidManifest(config, ({ modResults, ...rest }) => {
    const { manifest } = modResults;
    const [queries = {}] = manifest.queries ?? [];
    manifest.queries = [{ ...queries, intent: [...(queries.intent ?? []), ...schemes.map(view)] }];
    return { ...rest, modResults };
  });
