import { File, Paths } from 'expo-file-system';
import { getInfoAsync } from 'expo-file-system/legacy';

/** Where a file of this name lies in a folder of the app's cache, which the system may empty at any time. */
export const cachedFile = (folder: string, name: string) => new File(Paths.cache, folder, name).uri;

export interface DownloadOptions {
  signal: AbortSignal;
  /** From 0 to 1; stays 0 when the server doesn't tell the size. */
  onProgress: (part: number) => void;
}

/** Saves what is at the address, in place of an earlier file. Fails with an AbortError when it is cancelled. */
export async function downloadFile(url: string, uri: string, { signal, onProgress }: DownloadOptions): Promise<void> {
  const file = new File(uri);
  file.parentDirectory.create({ intermediates: true, idempotent: true });
  const task = File.createDownloadTask(url, file, {
    onProgress: ({ bytesWritten, totalBytes }) => onProgress(totalBytes > 0 ? bytesWritten / totalBytes : 0),
  });
  // The task may never end once it is cancelled.
  const cancelled = new Promise<never>((_, reject) => {
    signal.onabort = () => {
      task.cancel();
      reject(Object.assign(new Error('Cancelled'), { name: 'AbortError' }));
    };
  });
  await Promise.race([task.downloadAsync(), cancelled]);
}

/** Worked out by the system, apart from the screen; nothing when the file is gone. */
export async function md5OfFile(uri: string) {
  const info = await getInfoAsync(uri, { md5: true });
  return info.exists ? info.md5 : undefined;
}

export async function deleteFile(uri: string) {
  const file = new File(uri);
  if (file.exists) file.delete();
}
