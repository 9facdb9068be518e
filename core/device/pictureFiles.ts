import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';

import { logPromise } from '~/core/tools/basics';

import { deleteFile } from './cachedFiles';

/** A copy in a temporary JPEG file, turned clockwise. */
export async function turnPicture(uri: string, degrees: number): Promise<string> {
  const turned = await ImageManipulator.manipulate(uri).rotate(degrees).renderAsync();
  try {
    return (await turned.saveAsync({ format: SaveFormat.JPEG, compress: 0.8 })).uri;
  } finally {
    turned.release();
  }
}

/** Frees a temporary picture: the camera's, a snapshot or a turned copy. */
export const discardPicture = (uri: string): void => void logPromise(deleteFile(uri));
