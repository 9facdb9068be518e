import * as ImagePicker from 'expo-image-picker';

export { getDocumentAsync as pickDocuments } from 'expo-document-picker';

/** What was taken when the system ended the app behind its camera. The phone hands it over once. */
export async function readLostPhoto() {
  const result = await ImagePicker.getPendingResultAsync();
  const [photo] = (result && 'assets' in result && result.assets) || [];
  return photo && { uri: photo.uri, type: photo.mimeType, filename: photo.fileName ?? undefined };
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
