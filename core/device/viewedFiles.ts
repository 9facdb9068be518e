import { Directory, File, Paths } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';
import { fetch, type FetchRequestInit } from 'expo/fetch';

export type FileRequestInit = Pick<FetchRequestInit, 'method' | 'headers' | 'credentials'> & { body?: string };
export type FileReply = Pick<Response, 'ok' | 'status' | 'statusText' | 'headers' | 'body' | 'json'>;

const GRANT_READ = 1;

/** The body of its reply is a stream, which that of the phone's ordinary `fetch` is not. */
export const fetchFile = (url: string, init: FileRequestInit): Promise<FileReply> => fetch(url, init);

function newFolder(): Directory {
  const folder = new Directory(Paths.cache, 'tmp', Math.random().toString(36).slice(2, 15));
  if (folder.exists) return newFolder();
  folder.create({ intermediates: true });
  return folder;
}

/** Streams a reply into a folder of its own in the cache, and gives the file's address. */
export async function storeFile({ body }: FileReply, name: string, _mime?: string) {
  const file = new File(newFolder(), name);
  file.create();
  await body?.pipeTo(file.writableStream());
  return file.uri;
}

/** Asks the system for an app that shows the file. It is done only when the user comes back from there. */
export async function viewFile(uri: string, _name: string, mime?: string) {
  await startActivityAsync('android.intent.action.VIEW', { data: new File(uri).contentUri, type: mime, flags: GRANT_READ });
}
