import { openLink } from '~/core/device/openLink';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';

import { toReachableAddress } from './mediaSource';

const FAILED = '未能打开链接';

/** Shows a file or page that a service names, outside the app. Only web addresses: any other could start any app on the phone. */
export async function openDocument(address: string | null | undefined): Promise<void> {
  const url = address?.trim() ?? '';
  if (!/^https?:\/\/[^/]/i.test(url)) return void Messager.error(FAILED);
  await openLink(toReachableAddress(url)).catch((error: unknown) => notifyError(error, FAILED));
}
