import { AppState } from 'react-native';
import { type AppActivity, onAppState } from '~/core/device/appState';
import { confirm } from '~/core/device/confirm';
import { getNotificationPermission, requestNotificationPermission } from '~/core/device/notifications';
import { openAppSettings } from '~/core/device/permissions';

/** Long enough for the settings to cover the app. */
const LEAVING = 1000;

/** Whether the app comes to the front, or leaves it, within the time given. */
const appTurns = (wanted: AppActivity, limit?: number) =>
  new Promise<boolean>(resolve => {
    if ((AppState.currentState === 'active') === (wanted === 'active')) return resolve(true);
    const end = (hasTurned: boolean) => {
      clearTimeout(timer);
      stop();
      resolve(hasTurned);
    };
    const stop = onAppState(activity => activity === wanted && end(true));
    const timer = limit === undefined ? undefined : setTimeout(end, limit, false);
  });

/** May the app show notifications? Asks the user, and can offer the settings to one who has refused. */
export async function resolvePushPermission(openSettingsOnDenied = false) {
  let permission = await getNotificationPermission();
  if (!permission.granted && permission.canAskAgain) permission = await requestNotificationPermission();
  if (permission.granted || !openSettingsOnDenied) return permission;

  const question = { title: '需要开启通知权限', message: '请在设置中开启通知权限以接收推送通知', yes: '去设置' };
  if (!(await confirm(question))) return permission;
  await openAppSettings();
  if (!(await appTurns('background', LEAVING))) return permission;
  await appTurns('active');
  return getNotificationPermission();
}
