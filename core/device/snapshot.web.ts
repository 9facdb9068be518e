import { holdFile } from './localFile.web';
import type { SnapshotTarget } from './snapshot';

async function capture(view: SnapshotTarget, format: 'png' | 'jpg', quality = 1) {
  // What paints a page onto a canvas is large, and few users ever need it.
  const { captureRef } = await import('react-native-view-shot');
  return captureRef(view, { format, quality, result: 'data-uri' });
}

export const snapshotDataURL = (view: SnapshotTarget) => capture(view, 'png');

export async function snapshotFile(view: SnapshotTarget, quality: number) {
  const picture = await fetch(await capture(view, 'jpg', quality));
  return holdFile(await picture.blob());
}
