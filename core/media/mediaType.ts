import { storedObject } from './storedObject';

export const MediaType = { image: 'image', video: 'video', audio: 'audio', unknown: 'unknown' } as const;
export type MediaType = keyof typeof MediaType;

export const SupportImageTypes = ['png', 'jpg', 'jpeg', 'bmp', 'gif', 'webp'];
export const WellknownImageTypes = [...SupportImageTypes, 'psd', 'heic', 'heif'];
export const SupportVideoTypes = ['mp4'];
export const SupportAudioTypes = ['amr', '3g2', '3gp', 'aac', 'au', 'm3u', 'ogg', 'm4a', 'flac', 'm4b', 'mp3', 'wav', 'wax', 'wma'];

/** What tells the type of an attachment, the surest first. */
export interface MediaHints {
  extension?: string;
  mime?: string;
  filename?: string;
  uri?: string;
}

export function getMediaTypeOfExtension(extension: string): MediaType {
  const known = extension.toLowerCase();
  if (WellknownImageTypes.includes(known)) return MediaType.image;
  if (SupportVideoTypes.includes(known)) return MediaType.video;
  return SupportAudioTypes.includes(known) ? MediaType.audio : MediaType.unknown;
}

export function getMediaTypeOfMime(mime: string): MediaType {
  const [kind] = mime.split('/');
  return kind === 'image' || kind === 'video' || kind === 'audio' ? kind : MediaType.unknown;
}

const ofName = (name = '') => getMediaTypeOfExtension(/\.([^.]*)$/.exec(name)?.[1] ?? '');
const lastSegment = (uri = '') =>
  uri
    .replace(/[?#].*/s, '')
    .split('/')
    .at(-1);

/** The type as far as it can be told without asking the storage. */
export function getMediaTypeSync({ extension, mime, filename, uri }: MediaHints): MediaType {
  if (extension) return getMediaTypeOfExtension(extension);
  if (mime && mime !== 'application/octet-stream') return getMediaTypeOfMime(mime);
  const named = ofName(filename);
  return named === MediaType.unknown ? ofName(lastSegment(uri)) : named;
}

export async function getMediaType(hints: MediaHints): Promise<MediaType> {
  const told = getMediaTypeSync(hints);
  const stored = told === MediaType.unknown && hints.uri ? storedObject(hints.uri) : undefined;
  if (!stored) return told;
  const { headers } = await stored.client.headObject({ key: stored.key }, { query: stored.query });
  return getMediaTypeOfMime(headers.get('Content-Type') ?? '');
}
