import { openFile } from '~/core/device/localFile';

import type { PickedImage } from './pickImage';

/** A picked file as a part of a `FormData`. */
export async function formFile({ path: uri, filename, mime }: Pick<PickedImage, 'path' | 'filename' | 'mime'>): Promise<Blob> {
  const file = await openFile(uri);
  // A phone reads the file from where it lies.
  return 'uri' in file ? ({ uri, name: filename, type: mime } as unknown as Blob) : new File([file], filename, { type: mime });
}
