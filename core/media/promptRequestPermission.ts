import { brand } from 'expo-device';

import { Alert } from '~/core/device/alert';
import { onAppState } from '~/core/device/appState';
import { openAppSettings } from '~/core/device/permissions';

export interface PermissionStatus {
  granted: boolean;
  canAskAgain: boolean;
}

/** Tells users what a permission is for. */
export interface PermissionRationale {
  name: string;
  title: string;
  message: string;
  buttonPositive: string;
  buttonNegative?: string;
}

/** Their system doesn't explain what it asks for. */
const EXPLAINED_FIRST = /^(huawei|honor)$/i;

/** A dialog that only its buttons close; true for the positive one. */
const confirm = (title: string, message: string, negative: string, positive: string) =>
  new Promise<boolean>(resolve =>
    Alert.alert(
      title,
      message,
      [
        { text: negative, style: 'cancel', onPress: () => resolve(false) },
        { text: positive, onPress: () => resolve(true) },
      ],
      { cancelable: false, onDismiss: () => resolve(false) },
    ),
  );

const nextTimeActive = () =>
  new Promise<void>(resolve => {
    const stop = onAppState(activity => {
      if (activity !== 'active') return;
      stop();
      resolve();
    });
  });

/** Gets a permission as far as the user grants it, through the system settings if nothing else helps. */
export async function promptRequestPermission<Status extends PermissionStatus>(
  read: () => Promise<Status>,
  request: () => Promise<Status>,
  rationale?: PermissionRationale,
  current?: Status,
): Promise<Status> {
  const status = current ?? (await read());
  if (status.granted) return status;

  if (status.canAskAgain) {
    const explain = rationale && EXPLAINED_FIRST.test(brand ?? '');
    const { title = '', message = '', buttonNegative = '取消', buttonPositive = '' } = rationale ?? {};
    return explain && !(await confirm(title, message, buttonNegative, buttonPositive)) ? status : request();
  }

  const reason = rationale ? `\n${rationale.message}\n` : '';
  const text = `${rationale?.name ?? ''}权限被禁止。${reason}请在设置中打开`;
  if (!(await confirm(rationale?.title ?? '提醒', text, '取消', '去设置'))) return status;
  const returned = nextTimeActive();
  await openAppSettings();
  await returned;
  return read();
}
