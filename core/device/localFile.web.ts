/** Picked files by the address that the page knows them under. */
const held = new Map<string, Blob>();

export function holdFile(file: Blob, uri = URL.createObjectURL(file)) {
  held.set(uri, file);
  return uri;
}

export const openFile = async (uri: string): Promise<Blob> => held.get(uri) ?? (await fetch(uri)).blob();

export function releaseFile(uri: string) {
  if (held.delete(uri)) URL.revokeObjectURL(uri);
}

/** A picked picture as a thumbnail. Drawn in full size, a few of them would keep the page from answering. */
export async function shrinkPicture(uri: string, width: number): Promise<string> {
  const file = held.get(uri);
  if (!file) return uri;
  // Twice as wide, for one that stands upright or is cut at its sides.
  const picture = await createImageBitmap(file, { resizeWidth: 2 * width * devicePixelRatio });
  const canvas = document.createElement('canvas');
  canvas.width = picture.width;
  canvas.height = picture.height;
  canvas.getContext('bitmaprenderer')?.transferFromImageBitmap(picture);
  return canvas.toDataURL('image/webp');
}
