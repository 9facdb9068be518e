import { limitAsync } from 'es-toolkit';
import { useEffect, useRef } from 'react';

import { useMessageKey } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { useFunc } from '~/core/tools/reactHooks';

import { pickImage, type ImagePickResult, type PickedImage, type PickImageOptions } from './pickImage';
import { putOSSObject } from './putOSSObject';

/** Picks and uploads in one step, for callers that want all of a pick or none of it. */
export function usePickRemoteSyncImage() {
  const messageKey = useMessageKey();
  const running = useRef(new Set<AbortController>());
  const closed = useRef(false);
  useEffect(() => {
    const uploads = running.current;
    closed.current = false;
    return () => {
      closed.current = true;
      uploads.forEach(upload => upload.abort());
    };
  }, []);

  return useFunc(
    async ({ uploadParallelCount = 3, ...options }: PickImageOptions & { uploadParallelCount?: number } = {}): Promise<ImagePickResult> => {
      const picked = await pickImage(options);
      if (picked.type === 'cancelled') return picked;
      const upload = new AbortController();
      running.current.add(upload);
      Messager.loading('上传中...', messageKey, Messager.FOREVER);
      try {
        const store = limitAsync(async (image: PickedImage) => {
          const { url } = await putOSSObject(image.path, { type: image.mime, filename: image.filename, signal: upload.signal });
          return { ...image, remoteUri: url };
        }, uploadParallelCount);
        return { type: 'picked', images: await Promise.all(picked.images.map(image => store(image))) };
      } catch (error) {
        upload.abort();
        if (closed.current) return { type: 'cancelled', message: 'cancelled in image upload' };
        throw error;
      } finally {
        running.current.delete(upload);
        if (!running.current.size) Messager.close(messageKey);
      }
    },
  );
}
