import * as ImagePicker from 'expo-image-picker';

export { getDocumentAsync as pickDocuments } from 'expo-document-picker';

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
