import { noop, uniqBy } from 'es-toolkit';
import type { ImagePickerAsset } from 'expo-image-picker';
import { useState } from 'react';

import { useSceneChange } from '~/core/device/secondTap';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { useConstant } from '~/core/tools/reactHooks';

import { launchImagePicker, type PhotoTarget } from './launchImagePicker';
import { putOSSObject } from './putOSSObject';
import { createUploads, type FileItem, type UploadState } from './uploads';

export interface GridFile extends FileItem {
  /** Shown in place of `uri`: the picked file, or a server's small picture. */
  thumbUri?: string;
  mimeType?: string;
  name?: string;
}

/** Where the files of a grid go, and what its field keeps of each. */
export interface UploadBinding<Stored> {
  fileOf: (stored: Stored) => Omit<GridFile, 'status'>;
  upload: (asset: ImagePickerAsset, signal: AbortSignal) => Promise<Stored>;
  /** Where a file must be deleted, not just forgotten. It shows its own failure; the file then stays. */
  remove?: (stored: Stored) => Promise<unknown>;
  /** A file can't be removed while it uploads. */
  keepsPending?: boolean;
}

/** Into the object storage; the field keeps the addresses. */
export const storageBinding: UploadBinding<string> = {
  fileOf: uri => ({ id: uri, uri }),
  upload: async ({ uri, mimeType, fileName }, signal) =>
    (await putOSSObject(uri, { type: mimeType, filename: fileName ?? undefined, signal })).url,
};

export interface GridUploadOptions<Stored> extends PhotoTarget {
  binding: UploadBinding<Stored>;
  value: readonly Stored[];
  /** Uploads end at any time, also after the grid has gone: the change is for the field as it then stands. */
  onChange?: (change: (value: readonly Stored[]) => Stored[]) => void;
  /** Hears of each upload, for `form.hold`. It ends after `onChange`, and fails unless the file was stored or removed. */
  onUpload?: (upload: Promise<unknown>, isWaiting: () => boolean, stop?: () => void) => void;
  /** Files that are on their way or have failed count too. */
  maxSize?: number;
}

/** What was picked in this grid, in the order of picking. One that has arrived has the id of what the field keeps of it. */
function createPicks(onChange: (picks: readonly GridFile[]) => void) {
  let state: UploadState<GridFile> = { fileList: [] };
  const uploads = createUploads<GridFile>(
    () => state,
    next => onChange((state = next).fileList),
  );
  const placeOf = (id: string) => state.fileList.findIndex(file => file.id === id);
  const hasFailed = (id: string) => state.fileList[placeOf(id)]?.status === 'failed';
  return { ...uploads, placeOf, hasFailed, running: new Map<string, AbortController>(), deleting: new Set<string>() };
}

/** The tiles of a grid: what its field holds, and among them the uploads that have not arrived there. */
export function useGridUploads<Stored>({ binding, value, onChange, onUpload, getField, maxSize = Infinity }: GridUploadOptions<Stored>) {
  const [picked, setPicked] = useState<readonly GridFile[]>([]);
  const picks = useConstant(() => createPicks(setPicked));
  const idOf = (stored: Stored) => binding.fileOf(stored).id;

  const kept = uniqBy(value, idOf).map((stored): GridFile => ({ ...binding.fileOf(stored), status: 'done' }));
  const files = [
    ...kept.filter(({ id }) => !picked.some(file => file.id === id)),
    ...picked.filter(({ id, status }) => status !== 'done' || kept.some(file => file.id === id)),
  ];

  // The neighbour of what is removed comes under the finger.
  useSceneChange(files.length);

  async function upload(asset: ImagePickerAsset, local: Partial<GridFile>, id: string) {
    const stop = new AbortController();
    picks.running.set(id, stop);
    try {
      const stored = await binding.upload(asset, stop.signal);
      if (stop.signal.aborted) return void (await binding.remove?.(stored));
      picks.replace(id, { ...local, ...binding.fileOf(stored), status: 'done' });
      // A reload may have brought it along already.
      onChange?.(all => uniqBy([...all, stored], idOf).sort((one, other) => picks.placeOf(idOf(one)) - picks.placeOf(idOf(other))));
    } catch (error) {
      picks.reject(id, error);
      if (!stop.signal.aborted) throw error;
    } finally {
      picks.running.delete(id);
    }
  }

  const [pick] = useOneAtATime(async () => {
    const selectionLimit = Number.isFinite(maxSize) ? maxSize - files.length : undefined;
    const options = { mediaTypes: 'images', allowsMultipleSelection: true, quality: 0.25, selectionLimit, getField } as const;
    const result = await launchImagePicker(options).catch(() => undefined);
    for (const asset of result?.assets ?? []) {
      const local = { thumbUri: asset.uri, mimeType: asset.mimeType, name: asset.fileName ?? undefined };
      const id = picks.add(local);
      const work = upload(asset, local, id);
      // What a service keeps for the record stays there, whatever becomes of the form.
      const stop = binding.remove ? undefined : () => picks.running.get(id)?.abort();
      onUpload?.(work, () => picks.hasFailed(id), stop);
      // Its tile shows a failure.
      work.catch(noop);
    }
  });

  async function remove({ id, status }: GridFile) {
    if (picks.deleting.has(id) || (status === 'pending' && binding.keepsPending)) return;
    picks.running.get(id)?.abort();
    const stored = value.find(one => idOf(one) === id);
    picks.deleting.add(id);
    try {
      if (stored !== undefined) {
        await binding.remove?.(stored);
        onChange?.(all => all.filter(one => idOf(one) !== id));
      }
      picks.remove(id);
    } catch {
      // The binding has shown it.
    } finally {
      picks.deleting.delete(id);
    }
  }

  return { files, hasRoom: files.length < maxSize, pick, remove };
}
