import {
  CameraType,
  UIImagePickerControllerQualityType as Quality,
  type ImagePickerAsset,
  type ImagePickerOptions,
} from 'expo-image-picker';

import { asDialog } from '~/core/device/back';
import { ask } from '~/core/device/confirm';
import { pickDocuments } from '~/core/device/mediaPickers';

import { chooseSource, launchImagePicker, type PhotoTarget } from './launchImagePicker';
import { objectKeyOf } from './objectAddress';

export interface PickedImage {
  /** Where the picked file lies on the device. */
  path: string;
  filename: string;
  /** In pixels; 0 for sounds. */
  width: number;
  height: number;
  mime: string;
  /** In bytes; 0 when unknown. */
  size: number;
  /** The content in Base64, when asked for. */
  data?: string;
  localIdentifier?: string;
  exif?: Record<string, unknown>;
  /** Where the uploaded copy lies. */
  remoteUri?: string;
}

export type ImagePickResult = { type: 'picked'; images: PickedImage[] } | { type: 'cancelled'; message: string };

export type SourceType = 'library' | 'camera' | 'audio';
export type PickedMediaType = 'image' | 'video' | 'audio';

export interface PickImageOptions extends PhotoTarget {
  sourceType?: SourceType | readonly SourceType[];
  mediaType?: PickedMediaType | readonly PickedMediaType[];
  multiple?: boolean;
  /** The most items that the caller takes. */
  maxLength?: number;
  /** The most that the library lets the user select. */
  maxFiles?: number;
  /** From 0 to 1. */
  compressImageQuality?: number;
  compressVideoPreset?: keyof typeof videoQualities;
  showsSelectedCount?: boolean;
  includeBase64?: boolean;
  cropping?: boolean;
  useFrontCamera?: boolean;
  includeExif?: boolean;
}

const videoQualities = {
  '640x480': Quality.VGA640x480,
  '960x540': Quality.IFrame960x540,
  '1280x720': Quality.IFrame1280x720,
  '1920x1080': Quality.High,
  HEVC3840x2160: undefined,
  LowQuality: Quality.Low,
  MediumQuality: Quality.Medium,
  HighestQuality: Quality.High,
  Passthrough: undefined,
};

const choices: readonly { label: string; source: SourceType; media?: PickedMediaType }[] = [
  { label: '照片库', source: 'library' },
  { label: '拍照', source: 'camera', media: 'image' },
  { label: '录制', source: 'camera', media: 'video' },
  { label: '音频', source: 'audio', media: 'audio' },
];

const cancelled = (message: string): ImagePickResult => ({ type: 'cancelled', message });

/** Lets the user attach pictures, videos or sounds, from wherever the caller allows. */
export async function pickImage({
  sourceType = ['library', 'camera', 'audio'],
  mediaType = ['image', 'video', 'audio'],
  ...options
}: PickImageOptions = {}): Promise<ImagePickResult> {
  const sources = [sourceType].flat();
  const media = [mediaType].flat();
  if (!sources.length) throw new Error('pick image source type must be set');
  if (!media.length) throw new Error('pick image media type must be set');

  const offered = choices.filter(choice => sources.includes(choice.source) && (!choice.media || media.includes(choice.media)));
  const chosen = offered.length > 1 ? await chooseSource(offered.map(choice => ({ label: choice.label, value: choice }))) : offered[0];
  if (!chosen && offered.length) return cancelled('cancelled in type selection');
  const source = chosen?.source ?? (sources[0] as SourceType);
  const wanted = chosen?.media ? [chosen.media] : media;

  const { maxLength } = options;
  for (;;) {
    const result = await pickFrom(source, wanted, options);
    if (result.type === 'cancelled' || maxLength === undefined || result.images.length <= maxLength) return result;
    const answer = await askAboutOverflow(maxLength);
    if (!answer) return cancelled('cancelled in picked image size overflow');
    if (answer === 'cut') return { type: 'picked', images: result.images.slice(0, maxLength) };
  }
}

const askAboutOverflow = (maxLength: number) =>
  ask<'again' | 'cut' | undefined>({ title: '提醒', message: `最多可选${maxLength}张，确定将舍弃超出的部分，或者可以重新选择` }, [
    { text: '取消', style: 'cancel', answer: undefined },
    { text: '重选', answer: 'again' },
    { text: '确定', answer: 'cut' },
  ]);

async function pickFrom(source: SourceType, media: readonly PickedMediaType[], options: PickImageOptions): Promise<ImagePickResult> {
  if (source === 'audio') return pickAudio(options.multiple);
  if (source !== 'library' && source !== 'camera') throw new Error(`unsupport pick image type of ${String(source)}`);
  try {
    const settings = {
      maxFiles: options.maxLength ?? 100,
      compressImageQuality: 0.25,
      compressVideoPreset: 'LowQuality',
      ...options,
    } as const;
    const { assets } = await launchImagePicker({
      ...formatImagePickerOptions(settings, media),
      sourceType: source,
      getField: options.getField,
    });
    return assets ? { type: 'picked', images: assets.map(toPickedImage) } : cancelled('Cancelled');
  } catch (error) {
    if (error instanceof Error && error.message === 'User cancelled image selection') return cancelled('cancelled in image selection');
    throw error;
  }
}

async function pickAudio(multiple?: boolean): Promise<ImagePickResult> {
  const { assets } = await asDialog(pickDocuments({ type: 'audio/*', multiple }));
  if (!assets) return cancelled('cancelled in audio selection');
  const images = assets.map(({ uri, name, mimeType, size }) =>
    toPickedImage({ uri, fileName: name, mimeType, fileSize: size, width: 0, height: 0 }),
  );
  return { type: 'picked', images };
}

const isOnly = (media: readonly PickedMediaType[], wanted: PickedMediaType) => media.every(type => type === wanted);

/** The settings in the words of the phone's picker. */
export const formatImagePickerOptions = (
  {
    multiple = false,
    maxFiles = 5,
    showsSelectedCount = true,
    includeBase64 = false,
    cropping = false,
    useFrontCamera,
    includeExif,
    compressImageQuality,
    compressVideoPreset,
  }: PickImageOptions,
  media: readonly PickedMediaType[],
): ImagePickerOptions => ({
  mediaTypes: isOnly(media, 'image') ? ['images'] : isOnly(media, 'video') ? ['videos'] : ['images', 'videos'],
  allowsMultipleSelection: multiple,
  selectionLimit: maxFiles,
  orderedSelection: showsSelectedCount,
  base64: includeBase64,
  allowsEditing: cropping,
  cameraType: useFrontCamera ? CameraType.front : CameraType.back,
  exif: includeExif,
  quality: compressImageQuality,
  videoQuality: compressVideoPreset && videoQualities[compressVideoPreset],
});

export const toPickedImage = ({
  uri,
  fileName,
  width,
  height,
  mimeType,
  fileSize,
  base64,
  assetId,
  exif,
}: ImagePickerAsset): PickedImage => ({
  path: uri,
  filename: fileName || objectKeyOf(uri.split('/').at(-1) ?? ''),
  width,
  height,
  mime: mimeType || 'application/octet-stream',
  size: fileSize ?? 0,
  ...(base64 && { data: base64 }),
  ...(assetId && { localIdentifier: assetId }),
  ...(exif && { exif }),
});
