import type { ImagePickerOptions, ImagePickerResult } from 'expo-image-picker';

import { asDialog } from '~/core/device/back';
import { mediaPickers } from '~/core/device/mediaPickers';
import { dropPhotoNote, writePhotoNote, type PhotoField } from '~/core/device/photoNote';
import { readKnownSession } from '~/core/session/sessionQuery';
import { ActionSheetCompat } from '~/core/ui/ActionSheetHost';

import { promptRequestPermission, type PermissionRationale } from './promptRequestPermission';

const rationales: Record<keyof typeof mediaPickers, PermissionRationale> = {
  library: { name: '读写外部数据', title: '请允许读写外部数据', message: '用于访问相册照片', buttonPositive: '确定' },
  camera: { name: '摄像头', title: '请允许摄像头权限', message: '用于拍摄照片', buttonPositive: '允许' },
};

/** Asks for one of the labelled values; nothing when the user cancels. */
export const chooseSource = <Value>(choices: readonly { label: string; value: Value }[]) =>
  new Promise<Value | undefined>(resolve =>
    ActionSheetCompat.showActionSheetWithOptions(
      { title: '从哪里选择？', options: [...choices.map(({ label }) => label), '取消'], cancelButtonIndex: choices.length },
      index => resolve(choices[index]?.value),
    ),
  );

const sources = [
  { label: '从相册选择', value: 'library' },
  { label: '拍摄', value: 'camera' },
] as const;

export interface PhotoTarget {
  /** The list of addresses that a photo joins, should the system end the app behind the camera. */
  getField?: () => PhotoField | undefined;
}

/** Lets the user pick from the library or take a picture; a refused permission counts as cancelled. */
export async function launchImagePicker({
  sourceType,
  getField,
  ...options
}: ImagePickerOptions & PhotoTarget & { sourceType?: keyof typeof mediaPickers } = {}): Promise<ImagePickerResult> {
  const source = sourceType ?? (await chooseSource(sources));
  if (!source) return { canceled: true, assets: null };
  const { launch, readPermission, requestPermission } = mediaPickers[source];
  const { granted } = await promptRequestPermission(readPermission, requestPermission, rationales[source]);
  if (!granted) return { canceled: true, assets: null };
  if (source === 'library') return asDialog(launch(options));
  const note = { openedAt: Date.now(), userNo: readKnownSession()?.userNo, field: getField?.() };
  await writePhotoNote(note);
  return asDialog(launch(options)).finally(() => dropPhotoNote(note));
}
