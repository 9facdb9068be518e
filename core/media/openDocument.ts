import { openLink } from '~/core/device/openLink';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';

import { toReachableAddress } from './mediaSource';

const FAILED = '未能打开链接';

/** Any other address could start any app on the phone. */
export const isWebAddress = (address: string) => /^https?:\/\/[^/]/i.test(address);

/** Shows a file or page that a service names, outside the app. */
export async function openDocument(address: string | null | undefined): Promise<void> {
  const url = address?.trim() ?? '';
  if (!isWebAddress(url)) return void Messager.error(FAILED);
  await openLink(toReachableAddress(url)).catch((error: unknown) => notifyError(error, FAILED));
}
