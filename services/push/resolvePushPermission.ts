import { confirm } from '~/core/device/confirm';
import { getNotificationPermission, requestNotificationPermission } from '~/core/device/notifications';
import { visitAppSettings } from '~/core/device/visitAppSettings';

/** May the app show notifications? Asks the user, and can offer the settings to one who has refused. */
export async function resolvePushPermission(openSettingsOnDenied = false) {
  let permission = await getNotificationPermission();
  if (!permission.granted && permission.canAskAgain) permission = await requestNotificationPermission();
  if (permission.granted || !openSettingsOnDenied) return permission;

  const question = { title: '需要开启通知权限', message: '请在设置中开启通知权限以接收推送通知', yes: '去设置' };
  if (!(await confirm(question))) return permission;
  await visitAppSettings();
  return getNotificationPermission();
}
