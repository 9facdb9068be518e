import { holdFile } from './localFile.web';
import type { SnapshotTarget } from './snapshot';

/** The painter finds a font's baseline with a tiny image in a line of text. Our base styles make images blocks, and all text would sink. */
const BASELINE_PROBE = 'img[width="1"][height="1"] { display: inline }';

async function capture(view: SnapshotTarget, format: 'png' | 'jpg', quality = 1) {
  // What paints a page onto a canvas is large, and few users ever need it.
  const { captureRef } = await import('react-native-view-shot');
  const style = document.head.appendChild(Object.assign(document.createElement('style'), { textContent: BASELINE_PROBE }));
  return captureRef(view, { format, quality, result: 'data-uri' }).finally(() => style.remove());
}

export const snapshotDataURL = (view: SnapshotTarget) => capture(view, 'png');

export async function snapshotFile(view: SnapshotTarget, quality: number) {
  const picture = await fetch(await capture(view, 'jpg', quality));
  return holdFile(await picture.blob());
}
