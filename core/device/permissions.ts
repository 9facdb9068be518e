import { Linking, PermissionsAndroid, Platform, type Rationale } from 'react-native';

export type PermissionName = 'ACCESS_FINE_LOCATION' | 'CAMERA' | 'RECORD_AUDIO' | 'READ_PHONE_STATE' | 'WRITE_EXTERNAL_STORAGE';
export type PermissionStatus = 'granted' | 'denied' | 'unavailable';

/** Asks the phone, never the user. */
export async function checkPermission(name: PermissionName): Promise<PermissionStatus> {
  if (await PermissionsAndroid.check(PermissionsAndroid.PERMISSIONS[name])) return 'granted';
  // Since Android 13 apps write their own files without asking, and nobody can grant this one.
  return name === 'WRITE_EXTERNAL_STORAGE' && Number(Platform.Version) >= 33 ? 'unavailable' : 'denied';
}

/** The system shows it to users who have refused before. */
export type PermissionReason = Pick<Rationale, 'title' | 'message' | 'buttonPositive'>;

/** Asks the user, unless the answer is known. */
export const requestPermission = async (name: PermissionName, reason: PermissionReason) =>
  (await PermissionsAndroid.request(PermissionsAndroid.PERMISSIONS[name], reason)) === 'granted';

/** Opens the app's page in the system settings. */
export const openAppSettings = () => Linking.openSettings();
