const { AndroidConfig, withAndroidStyles } = require('expo/config-plugins');

const { assignStylesValue, getAppThemeGroup } = AndroidConfig.Styles;

/** System dialogs, text handles and spinners take this colour, which is a green unless the theme names one. */
module.exports = config =>
  withAndroidStyles(config, ({ modResults, ...rest }) => ({
    ...rest,
    modResults: assignStylesValue(modResults, { add: true, parent: getAppThemeGroup(), name: 'colorAccent', value: '@color/colorPrimary' }),
  }));
