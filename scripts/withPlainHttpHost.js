/**
 * Lets the Android app speak plain HTTP to one host and to no other, by writing a network security
 * config into the generated project and pointing the manifest at it.
 */
const { mkdirSync, writeFileSync } = require('node:fs');
const path = require('node:path');
const { AndroidConfig, withAndroidManifest, withDangerousMod } = require('expo/config-plugins');

const rules = host => `<network-security-config>
  <base-config cleartextTrafficPermitted="false"/>
  <domain-config cleartextTrafficPermitted="true">
    <domain>${host}</domain>
  </domain-config>
</network-security-config>
`;

/** Android refuses plain HTTP to every host but this one. */
module.exports = (config, host) => {
  const withFile = withDangerousMod(config, [
    'android',
    async changed => {
      const folder = path.join(changed.modRequest.platformProjectRoot, 'app/src/main/res/xml');
      // `recursive` makes missing parent folders and also accepts a folder that is already there,
      // so a repeated run passes.
      mkdirSync(folder, { recursive: true });
      writeFileSync(path.join(folder, 'network_security_config.xml'), rules(host));
      return changed;
    },
  ]);
  return withAndroidManifest(withFile, changed => {
    const application = AndroidConfig.Manifest.getMainApplicationOrThrow(changed.modResults);
    // The resource name is the written file's name without `.xml`; rename both together, or the
    // Android build won't find the resource.
    application.$['android:networkSecurityConfig'] = '@xml/network_security_config';
    return changed;
  });
};
