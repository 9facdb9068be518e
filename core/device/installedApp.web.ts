/*
 * Takes the version and build number from the app's configuration.
 */
import { expo } from '~/app.json';

export const appVersion: string | undefined = expo.version;
export const buildNumber = expo.android.versionCode;
