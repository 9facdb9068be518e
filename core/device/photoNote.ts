import AsyncStorage from '@react-native-async-storage/async-storage';
import { z } from 'zod';

import { noop } from '~/core/tools/basics';

const Note = z.object({
  /** When the camera was opened, in milliseconds. */
  openedAt: z.number(),
  /** Who takes it. */
  userNo: z.string().optional(),
  /** Where the changes of its form are kept, and which list of addresses it joins there. Others can't take it up again. */
  field: z.object({ place: z.string(), step: z.string().optional(), at: z.string() }).optional(),
  /** The photo itself, once it is found. */
  photo: z.object({ uri: z.string(), type: z.string() }).optional(),
});
/** What a photo is for that is being taken. */
export type PhotoNote = z.infer<typeof Note>;
export type PhotoField = NonNullable<PhotoNote['field']>;

/** Earlier versions kept the only one here. */
const ENTRY = 'photo-behind-camera';

/** Each photo has an entry of its own: one that waits for its user, or for a network, outlasts the next time that a camera is opened. */
const entryOf = ({ userNo = '', openedAt }: PhotoNote) => `${ENTRY}/${encodeURIComponent(userNo)}/${openedAt}`;

export const writePhotoNote = (note: PhotoNote) => AsyncStorage.setItem(entryOf(note), JSON.stringify(note)).catch(noop);
export const dropPhotoNote = (note: PhotoNote) => AsyncStorage.removeItem(entryOf(note)).catch(noop);

async function read(entry: string): Promise<PhotoNote | undefined> {
  try {
    return Note.parse(JSON.parse((await AsyncStorage.getItem(entry)) ?? ''));
  } catch {
    return undefined;
  }
}

/** There are some only if the app has ended behind the camera. */
export async function readPhotoNotes(): Promise<PhotoNote[]> {
  const older = await read(ENTRY);
  if (older) {
    await writePhotoNote(older);
    await AsyncStorage.removeItem(ENTRY).catch(noop);
  }
  const entries = (await AsyncStorage.getAllKeys().catch(() => [])).filter(entry => entry.startsWith(`${ENTRY}/`));
  return (await Promise.all(entries.map(read))).filter(note => note !== undefined);
}
