import { limitAsync } from 'es-toolkit';
import { Asset } from 'expo-asset';
import { Image, type ImageSourcePropType } from 'react-native';
import { z } from 'zod';

import { WEB_BASE_URL } from '~/core/config/config';
import { shrinkPicture } from '~/core/device/localFile';
import { relayed } from '~/core/device/relayed';
import { isLocalFile } from '~/core/kit/isLocalFile';
import { isRecord } from '~/core/tools/isRecord';
import audio from '~/img/place_holder_audio.png';
import file from '~/img/place_holder_file.png';
import video from '~/img/place_holder_video.png';

import { getMediaType, MediaType } from './mediaType';
import { parseOSSObjectURL } from './objectAddress';
import { storedObject } from './storedObject';

const text = z.string().optional().catch(undefined);
const number = z.number().optional().catch(undefined);

const Source = z.object({
  uri: text,
  bundle: text,
  method: text,
  headers: z.record(z.string(), z.string()).optional().catch(undefined),
  cache: text,
  body: text,
  width: number,
  height: number,
  scale: number,
  filename: text,
  extension: text,
  mime: text,
});

/** An attachment as walls and galleries know it. */
export type CommonMediaSource = z.infer<typeof Source>;

const known = new WeakMap<object, CommonMediaSource>();

/** Reads whatever a record keeps as an attachment. One record always gives the very same source. */
export function getCommonMediaSourceOf(value: unknown): CommonMediaSource {
  if (typeof value === 'string') return { uri: value };
  if (typeof value === 'number') return getCommonMediaSourceOf((Image.resolveAssetSource ?? Asset.fromModule)(value));
  if (!isRecord(value)) return {};
  if (isRecord(value.source)) return getCommonMediaSourceOf(value.source);
  let source = known.get(value);
  if (!source) known.set(value, (source = withoutGaps(Source.parse(value))));
  return source;
}

const withoutGaps = (source: CommonMediaSource): CommonMediaSource =>
  Object.fromEntries(Object.entries(source).filter(([, value]) => value !== undefined));

/** Each picture takes some fifty megabytes while it is scaled. */
const shrinkInTurn = limitAsync(shrinkPicture, 2);

const placeholders = { video, audio, unknown: file };

/** What an image view shows of an attachment: a picture that the storage has scaled, or a placeholder. */
export async function getDisplayImageSource({
  mediaType,
  ...source
}: CommonMediaSource & { mediaType?: MediaType }): Promise<ImageSourcePropType> {
  const type = mediaType ?? (await getMediaType(source));
  if (type !== MediaType.image) return placeholders[type];
  const { uri = '', width, height } = source;
  const stored = width && height ? storedObject(uri) : undefined;
  if (stored) {
    const query = { 'x-oss-process': `image/resize,m_fill,h_${height},w_${width}` };
    const signed = await stored.client.getObjectURL({ key: stored.key }, { query }).catch(() => undefined);
    if (signed) return { uri: relayed(signed).url, width, height };
  }
  const shown = width && isLocalFile(uri) ? await shrinkInTurn(uri, width) : toShownAddress(uri);
  return { ...source, ...(uri && { uri: shown }) } as ImageSourcePropType;
}

/** An address under which this device gets a file: a browser reaches stored ones through the relay. */
export const toReachableAddress = (uri: string) => (parseOSSObjectURL(uri) ? relayed(uri).url : uri);

/** Where an image or video view gets a file: over HTTPS, unless our own server does without. */
export const toShownAddress = (uri: string) =>
  toReachableAddress(uri.startsWith(`${WEB_BASE_URL}/`) ? uri : uri.replace(/^http:\/\//, 'https://'));
