import { limitAsync } from 'es-toolkit';
import { useRef } from 'react';

import { useMessageKey } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { useFunc } from '~/core/tools/reactHooks';

import { pickImage, type ImagePickResult, type PickedImage, type PickImageOptions } from './pickImage';
import { putOSSObject } from './putOSSObject';

/** Picks and uploads in one step, for callers that want all of a pick or none of it. It goes on when the screen is left. */
export function usePickRemoteSyncImage() {
  const messageKey = useMessageKey();
  const running = useRef(0);

  return useFunc(
    async ({ uploadParallelCount = 3, ...options }: PickImageOptions & { uploadParallelCount?: number } = {}): Promise<ImagePickResult> => {
      const picked = await pickImage(options);
      if (picked.type === 'cancelled') return picked;
      const upload = new AbortController();
      running.current++;
      Messager.loading('上传中...', messageKey, Messager.FOREVER);
      try {
        const store = limitAsync(async (image: PickedImage) => {
          const { url } = await putOSSObject(image.path, { type: image.mime, filename: image.filename, signal: upload.signal });
          return { ...image, remoteUri: url };
        }, uploadParallelCount);
        return { type: 'picked', images: await Promise.all(picked.images.map(image => store(image))) };
      } catch (error) {
        upload.abort();
        throw error;
      } finally {
        if (--running.current === 0) Messager.close(messageKey);
      }
    },
  );
}
