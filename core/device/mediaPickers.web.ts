/*
 * Wraps Expo's browser pickers and passes each file they return to `holdFile` under the picker's
 * own address. Images from the library and documents go through `hold`, while the camera and its
 * permissions come from `browserCamera`.
 */
import { getDocumentAsync, type DocumentPickerOptions } from 'expo-document-picker';
import { launchImageLibraryAsync, type ImagePickerOptions } from 'expo-image-picker';

import { launchCamera, readCameraPermission, requestCameraPermission } from './browserCamera';
import { holdFile } from './localFile.web';

/**
 * A picker closed without a choice has null `assets`, so the result passes through untouched.
 * Assets without a `File` are skipped.
 */
function hold<Result extends { assets: { uri: string; file?: File }[] | null }>(result: Result) {
  for (const { uri, file } of result.assets ?? []) if (file) holdFile(file, uri);
  return result;
}

/** A browser keeps the page behind its camera. */
export const findLostPhoto = async () => undefined;

const granted = async () => ({ granted: true, canAskAgain: true });

export const mediaPickers = {
  library: {
    launch: async (options: ImagePickerOptions) => hold(await launchImageLibraryAsync(options)),
    // Whoever chooses a file in the browser has thereby allowed it.
    readPermission: granted,
    requestPermission: granted,
  },
  camera: { launch: launchCamera, readPermission: readCameraPermission, requestPermission: requestCameraPermission },
};

/**
 * `base64: false` stands last, so it wins over whatever the caller passes.
 */
export const pickDocuments = async (options: DocumentPickerOptions) => hold(await getDocumentAsync({ ...options, base64: false }));
