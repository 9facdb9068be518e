import { useEffect } from 'react';

import { readPhotoNote } from '~/core/device/photoNote';
import { logPromise } from '~/core/tools/basics';

async function look() {
  const note = await readPhotoNote();
  if (note) await (await import('~/core/media/takeUpPhoto')).takeUpPhoto(note);
}

/** Looks for a photo behind which the system has ended the app. */
export function PhotoKeeper() {
  useEffect(() => void logPromise(look()), []);
  return null;
}
