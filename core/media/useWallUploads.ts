import { useEffect, useRef, useState, useSyncExternalStore } from 'react';

import { notifyError, useMessageKey } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { useFunc } from '~/core/tools/reactHooks';

import type { PickedImage } from './pickImage';
import { createWallUploads, type WallEnd } from './wallUploads';

const noop = () => {};

/** The uploads of one wall, for as long as it is shown, and the message that tells of them. */
export function useWallUploads(store: (images: PickedImage[], position: WallEnd) => void, follow: (work: Promise<void>) => void = noop) {
  const messageKey = useMessageKey();
  const onStored = useFunc(store);
  const onUpload = useFunc(follow);
  const [uploads] = useState(() =>
    createWallUploads({ onStored, onUpload, onError: error => notifyError(error, { baseMessage: '上传失败' }) }),
  );
  const members = useSyncExternalStore(uploads.subscribe, uploads.getMembers);
  const isBusy = useSyncExternalStore(uploads.subscribe, () => uploads.getState().fileList.some(({ status }) => status === 'pending'));
  useEffect(() => uploads.close, [uploads]);

  const wasBusy = useRef(false);
  useEffect(() => {
    if (isBusy) Messager.loading('上传中...', messageKey, Messager.FOREVER);
    else if (wasBusy.current) Messager.close(messageKey);
    wasBusy.current = isBusy;
  }, [isBusy, messageKey]);

  return { uploads, members };
}
