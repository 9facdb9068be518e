import { Directory, File, Paths } from 'expo-file-system';
import * as ImagePicker from 'expo-image-picker';

import { compressPicture } from './pictureFiles';

export { getDocumentAsync as pickDocuments } from 'expo-document-picker';

/**
 * What the camera has taken since then for an app that had ended meanwhile. Its file is still there, while the library's own
 * `getPendingResultAsync` knows of it only where the system let the app end in order.
 */
export async function findLostPhoto(since: number) {
  const folder = new Directory(Paths.cache, 'ImagePicker');
  const files = folder.exists ? folder.list() : [];
  // A camera that was left without a photo leaves an empty file.
  const taken = files.find(file => file instanceof File && file.size > 0 && Number(file.lastModified) >= since);
  if (!(taken instanceof File)) return undefined;
  const { uri, type } = taken;
  return { uri: type.startsWith('image/') ? await compressPicture(uri, 0.25) : uri, type };
}

/** The phone's photo library and its camera, each behind its permission. */
export const mediaPickers = {
  library: {
    launch: ImagePicker.launchImageLibraryAsync,
    readPermission: () => ImagePicker.getMediaLibraryPermissionsAsync(),
    requestPermission: () => ImagePicker.requestMediaLibraryPermissionsAsync(),
  },
  camera: {
    launch: ImagePicker.launchCameraAsync,
    readPermission: ImagePicker.getCameraPermissionsAsync,
    requestPermission: ImagePicker.requestCameraPermissionsAsync,
  },
};
