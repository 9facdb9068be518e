import { useEffect, useRef, useState, useSyncExternalStore } from 'react';

import { notifyError, useMessageKey } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { useFunc } from '~/core/tools/reactHooks';

import type { PickedImage } from './pickImage';
import { createWallUploads, type WallEnd, type WallUploads } from './wallUploads';

export const tellOfFailedUpload = (error: unknown) => notifyError(error, { baseMessage: '上传失败' });

/** The uploads of one wall, its own unless somebody has `lent` them, and the message that tells of them. */
export function useWallUploads(store: (images: PickedImage[], position: WallEnd) => void, lent?: WallUploads) {
  const messageKey = useMessageKey();
  const onStored = useFunc(store);
  const [own] = useState(() => createWallUploads({ onStored, onError: tellOfFailedUpload }));
  const uploads = lent ?? own;
  const members = useSyncExternalStore(uploads.subscribe, uploads.getMembers);
  const isBusy = useSyncExternalStore(uploads.subscribe, () => uploads.getState().fileList.some(({ status }) => status === 'pending'));

  const wasBusy = useRef(false);
  useEffect(() => {
    if (isBusy) Messager.loading('上传中...', messageKey, Messager.FOREVER);
    else if (wasBusy.current) Messager.close(messageKey);
    wasBusy.current = isBusy;
  }, [isBusy, messageKey]);

  return { uploads, members };
}
