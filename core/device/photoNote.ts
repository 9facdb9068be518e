import AsyncStorage from '@react-native-async-storage/async-storage';
import { z } from 'zod';

import { noop } from '~/core/tools/basics';

import { createNotes } from './createNotes';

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

const notes = createNotes(ENTRY, Note);
export const writePhotoNote = notes.write;
export const dropPhotoNote = notes.drop;

/** There are some only if the app has ended behind the camera. */
export async function readPhotoNotes(): Promise<PhotoNote[]> {
  const older = await notes.readEntry(ENTRY);
  if (older) {
    await notes.write(older);
    await AsyncStorage.removeItem(ENTRY).catch(noop);
  }
  return notes.read();
}
