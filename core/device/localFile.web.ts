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
