import { brand } from 'expo-device';

import { confirm } from '~/core/device/confirm';
import { visitAppSettings } from '~/core/device/visitAppSettings';

export interface PromptedPermission {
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

/** Gets a permission as far as the user grants it, through the system settings if nothing else helps. */
export async function promptRequestPermission<Status extends PromptedPermission>(
  read: () => Promise<Status>,
  request: () => Promise<Status>,
  rationale?: PermissionRationale,
  current?: Status,
): Promise<Status> {
  const status = current ?? (await read());
  if (status.granted) return status;

  if (status.canAskAgain) {
    if (!rationale || !EXPLAINED_FIRST.test(brand ?? '')) return request();
    const { title, message, buttonPositive: yes, buttonNegative: no } = rationale;
    return (await confirm({ title, message, yes, no })) ? request() : status;
  }

  const reason = rationale ? `\n${rationale.message}\n` : '';
  const message = `${rationale?.name ?? ''}权限被禁止。${reason}请在设置中打开`;
  if (!(await confirm({ title: rationale?.title ?? '提醒', message, yes: '去设置' }))) return status;
  await visitAppSettings();
  return read();
}
