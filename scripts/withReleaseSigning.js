const { withAppBuildGradle } = require('expo/config-plugins');

const line = "apply from: '../../scripts/releaseSigning.gradle'";

/** The generated project signs releases with a key that everybody has, unless it is told otherwise. */
module.exports = config =>
  withAppBuildGradle(config, ({ modResults, ...rest }) => {
    const { contents } = modResults;
    return { ...rest, modResults: { ...modResults, contents: contents.includes(line) ? contents : `${contents}\n${line}\n` } };
  });
