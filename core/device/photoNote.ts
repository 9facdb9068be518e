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

const ENTRY = 'photo-behind-camera';

export const writePhotoNote = (note: PhotoNote) => AsyncStorage.setItem(ENTRY, JSON.stringify(note)).catch(noop);
export const dropPhotoNote = () => AsyncStorage.removeItem(ENTRY).catch(noop);

/** There is one only if the app has ended behind the camera. */
export async function readPhotoNote(): Promise<PhotoNote | undefined> {
  try {
    return Note.parse(JSON.parse((await AsyncStorage.getItem(ENTRY)) ?? ''));
  } catch {
    return undefined;
  }
}
