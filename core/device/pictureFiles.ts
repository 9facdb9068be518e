import { ImageManipulator, SaveFormat, type ImageManipulatorContext } from 'expo-image-manipulator';

import { logPromise } from '~/core/tools/basics';

import { deleteFile } from './cachedFiles';

async function saveCopy(changes: ImageManipulatorContext, compress: number) {
  const changed = await changes.renderAsync();
  try {
    return (await changed.saveAsync({ format: SaveFormat.JPEG, compress })).uri;
  } finally {
    changed.release();
  }
}

/** A copy in a temporary JPEG file, turned clockwise. */
export const turnPicture = (uri: string, degrees: number): Promise<string> =>
  saveCopy(ImageManipulator.manipulate(uri).rotate(degrees), 0.8);

/** A copy that is sooner sent; `quality` is from 0 to 1. */
export const compressPicture = (uri: string, quality: number): Promise<string> => saveCopy(ImageManipulator.manipulate(uri), quality);

/** Frees a temporary picture: the camera's, a snapshot or a turned copy. */
export const discardPicture = (uri: string): void => void logPromise(deleteFile(uri));
