import { Alert } from './alert';
import type { PermissionName, PermissionReason, PermissionStatus } from './permissions';

const names: Partial<Record<PermissionName, string>> = {
  ACCESS_FINE_LOCATION: 'geolocation',
  CAMERA: 'camera',
  RECORD_AUDIO: 'microphone',
};

export async function checkPermission(name: PermissionName): Promise<PermissionStatus> {
  try {
    const { state } = await navigator.permissions.query({ name: names[name] as globalThis.PermissionName });
    return state === 'granted' ? 'granted' : 'denied';
  } catch {
    return 'unavailable';
  }
}

/** The browser asks by itself, once the page uses what it guards. */
export const requestPermission = async (_name: PermissionName, _reason: PermissionReason) => true;

/** No page can open the browser's settings. */
export const openAppSettings = async () => Alert.alert('', '请在浏览器的网站设置中更改权限');
