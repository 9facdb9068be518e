import { Linking, PermissionsAndroid, Platform, type PermissionStatus as Answer, type Rationale } from 'react-native';

export type PermissionName =
  | 'ACCESS_COARSE_LOCATION'
  | 'ACCESS_FINE_LOCATION'
  | 'CAMERA'
  | 'RECORD_AUDIO'
  | 'READ_PHONE_STATE'
  | 'WRITE_EXTERNAL_STORAGE';
export type PermissionStatus = 'granted' | 'denied' | 'unavailable';

/** Asks the phone, never the user. */
export async function checkPermission(name: PermissionName): Promise<PermissionStatus> {
  if (await PermissionsAndroid.check(PermissionsAndroid.PERMISSIONS[name])) return 'granted';
  // Since Android 13 apps write their own files without asking, and nobody can grant this one.
  return name === 'WRITE_EXTERNAL_STORAGE' && Number(Platform.Version) >= 33 ? 'unavailable' : 'denied';
}

/** What users read before the system asks them. */
export type PermissionReason = Pick<Rationale, 'title' | 'message' | 'buttonPositive'>;

/** "never_ask_again" says that only the settings can grant it. */
export type PermissionAnswers = Partial<Record<PermissionName, Answer>>;

/** Asks the user for several at once, and explains nothing. */
export async function requestPermissions(names: readonly PermissionName[]): Promise<PermissionAnswers> {
  const answers = await PermissionsAndroid.requestMultiple(names.map(name => PermissionsAndroid.PERMISSIONS[name]));
  return Object.fromEntries(names.map(name => [name, answers[PermissionsAndroid.PERMISSIONS[name]]]));
}

/** Opens the app's page in the system settings. */
export const openAppSettings = () => Linking.openSettings();
