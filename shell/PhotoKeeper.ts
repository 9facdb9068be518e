import { useEffect } from 'react';

import { readPhotoNotes } from '~/core/device/photoNote';
import { logPromise } from '~/core/tools/basics';

async function look() {
  const notes = await readPhotoNotes();
  if (notes.length > 0) await (await import('~/core/media/takeUpPhoto')).takeUpPhotos(notes);
}

/** Looks for photos behind which the system has ended the app. */
export function PhotoKeeper() {
  useEffect(() => void logPromise(look()), []);
  return null;
}
