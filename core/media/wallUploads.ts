import { releaseFile } from '~/core/device/localFile';

import type { CommonMediaSource } from './mediaSource';
import type { PickedImage } from './pickImage';
import { putOSSObject } from './putOSSObject';
import { createUploads, type FileItem, type UploadState } from './uploads';

/** Where on a wall new pictures go. */
export type WallEnd = 'start' | 'end';

/** A picked file that is not yet among the wall's items. */
export interface WallUpload extends FileItem {
  image: PickedImage;
  /** The local file as an attachment. */
  source: CommonMediaSource;
  position: WallEnd;
}

interface Owner {
  /** Takes what was stored, in the order it was picked. */
  onStored: (images: PickedImage[], position: WallEnd) => void;
  /** Hears of the first failure of a pick. */
  onError: (error: unknown) => void;
  /** Hears of each pick or retry; its files have ended when the promise settles, and it rejects if one has failed, which then waits here. */
  onUpload?: (work: Promise<void>, isWaiting: () => boolean, stop: () => void) => void;
}

/** Steps in which a tile shows its progress; finer ones would only cost frames. */
const PROGRESS_STEP = 0.05;

export type WallUploads = ReturnType<typeof createWallUploads>;

/** Uploads what is picked for a wall, also when that has gone. Each pick enters at once when all of it has ended; what fails stays here. */
export function createWallUploads({ onStored, onError, onUpload }: Owner) {
  let state: UploadState<WallUpload> = { fileList: [] };
  let members = state.fileList;
  const listeners = new Set<() => void>();
  const running = new Map<string, AbortController>();
  /** What was picked here, by the address of its uploaded copy. */
  const localCopies = new Map<string | undefined, CommonMediaSource>();

  const uploads = createUploads<WallUpload>(
    () => state,
    next => {
      const isSame = next.fileList.length === members.length && next.fileList.every(({ id }, at) => id === members[at]?.id);
      if (!isSame) members = next.fileList;
      state = next;
      listeners.forEach(listener => listener());
    },
  );
  const find = (id: string) => state.fileList.find(item => item.id === id);

  /** What waits to be sent, or sent again, still needs its file. */
  function releaseUnlessShown() {
    if (listeners.size > 0) return;
    for (const { uri = '' } of localCopies.values()) releaseFile(uri);
    localCopies.clear();
  }

  async function send(id: string, { path, mime, filename }: PickedImage) {
    const abort = new AbortController();
    running.set(id, abort);
    await uploads.follow(id, async report => {
      let shown = 0;
      const onProgress = (share: number) => {
        if (share - shown >= PROGRESS_STEP) report((shown = share));
      };
      const { url } = await putOSSObject(path, { type: mime, filename, signal: abort.signal, onProgress });
      return { uri: url };
    });
    running.delete(id);
  }

  function settle(ids: string[], position: WallEnd) {
    const work = follow(ids, position);
    onUpload?.(
      work,
      () => ids.some(id => find(id)?.status === 'failed'),
      () => ids.forEach(id => running.get(id)?.abort()),
    );
    return work.catch(onError);
  }

  async function follow(ids: string[], position: WallEnd) {
    await Promise.all(ids.map(id => send(id, (find(id) as WallUpload).image)));
    // Whatever the user has removed meanwhile is gone from the list.
    const ended = ids.flatMap(id => find(id) ?? []);
    const stored = ended.filter(({ status }) => status === 'done');
    for (const { id, uri, source } of stored) {
      localCopies.set(uri, source);
      uploads.remove(id);
    }
    if (stored.length)
      onStored(
        stored.map(({ image, uri }) => ({ ...image, remoteUri: uri })),
        position,
      );
    releaseUnlessShown();
    const failed = ended.find(({ status }) => status === 'failed');
    if (failed) throw failed.error;
  }

  return {
    getState: () => state,
    /** The files as they were when one last came or went: a wall is drawn by these, and each tile by its own file. */
    getMembers: () => members,
    find,
    subscribe(listener: () => void) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
        releaseUnlessShown();
      };
    },
    add(images: readonly PickedImage[], position: WallEnd) {
      const ids = images.map(image => {
        const { path, mime, filename } = image;
        return uploads.add({ image, position, source: { uri: path, mime, filename } });
      });
      return settle(ids, position);
    },
    retry({ id, error: _, progress: __, ...failed }: WallUpload) {
      uploads.replace(id, { ...failed, id, status: 'pending' });
      return settle([id], failed.position);
    },
    remove(id: string) {
      const removed = find(id);
      uploads.remove(id);
      running.get(id)?.abort();
      if (removed) releaseFile(removed.image.path);
    },
    /** Spares an attachment that has just been sent from being fetched again to be shown. */
    localCopyOf: ({ uri }: CommonMediaSource) => localCopies.get(uri),
  };
}
