import { Linking, PermissionsAndroid, Platform } from 'react-native';

export type PermissionName =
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

/** Opens the app's page in the system settings. */
export const openAppSettings = () => Linking.openSettings();
