/** A file of a form field, from the moment it is picked; whoever shows it may add to it. */
export interface FileItem {
  id: string;
  status: 'pending' | 'done' | 'failed';
  /** Where the stored file lies. */
  uri?: string;
  /** The part that is sent, from 0 to 1. */
  progress?: number;
  error?: unknown;
}

/** Files in the order they were added. */
export interface UploadState<Item extends FileItem = FileItem> {
  fileList: readonly Item[];
}

export type UploadEvent<Item extends FileItem = FileItem> =
  | { type: 'add'; payload: { item: Item } }
  | { type: 'progress'; payload: { id: string; progress: number } }
  | { type: 'resolve'; payload: { id: string } & Partial<Item> }
  | { type: 'reject'; payload: { id: string; error: unknown } }
  | { type: 'remove'; payload: { id: string } }
  | { type: 'replace'; payload: { id: string; newValue: Item } };

/** An event that changes nothing gives the very same state. */
export function reduceUploads<Item extends FileItem>(state: UploadState<Item>, event: UploadEvent<Item>): UploadState<Item> {
  const { fileList } = state;
  if (event.type === 'add') {
    const { item } = event.payload;
    return fileList.some(({ id }) => id === item.id) ? state : { ...state, fileList: [...fileList, item] };
  }
  const at = fileList.findIndex(({ id }) => id === event.payload.id);
  const old = fileList[at];
  if (!old) return state;
  const next = change(old, event);
  return next === old ? state : { ...state, fileList: [...fileList.slice(0, at), ...(next ? [next] : []), ...fileList.slice(at + 1)] };
}

function change<Item extends FileItem>(item: Item, event: Exclude<UploadEvent<Item>, { type: 'add' }>): Item | undefined {
  switch (event.type) {
    case 'progress':
      return item.status === 'pending' ? { ...item, progress: event.payload.progress } : item;
    case 'resolve':
      return { ...item, ...event.payload, status: 'done' };
    case 'reject':
      return { ...item, status: 'failed', error: event.payload.error };
    case 'remove':
      return undefined;
    case 'replace':
      return event.payload.newValue;
  }
}

type New<Item extends FileItem> = Omit<Item, 'id' | 'status'> & Partial<Pick<FileItem, 'id' | 'status'>>;
export type UploadTask<Item extends FileItem> = (onProgress: (progress: number) => void) => Promise<Partial<Item>>;

/** The operations on a list of files, wherever it is kept. */
export function createUploads<Item extends FileItem = FileItem>(read: () => UploadState<Item>, write: (next: UploadState<Item>) => void) {
  let last = 0;
  const apply = (event: UploadEvent<Item>) => {
    const state = read();
    const next = reduceUploads(state, event);
    if (next !== state) write(next);
  };
  const controller = {
    add(item: New<Item>) {
      const id = item.id ?? `_u_${last++}`;
      apply({ type: 'add', payload: { item: { status: 'pending', ...item, id } as Item } });
      return id;
    },
    updateProgress: (id: string, progress: number) => apply({ type: 'progress', payload: { id, progress } }),
    resolve: (id: string, fields?: Partial<Item>) =>
      apply({ type: 'resolve', payload: { ...fields, id } as { id: string } & Partial<Item> }),
    reject: (id: string, error: unknown) => apply({ type: 'reject', payload: { id, error } }),
    remove: (id: string) => apply({ type: 'remove', payload: { id } }),
    replace: (id: string, newValue: Item) => apply({ type: 'replace', payload: { id, newValue } }),
    /** Ends a file with the task that stores it; a failure stays with the file. */
    async follow(id: string, task: UploadTask<Item>) {
      try {
        controller.resolve(id, await task(progress => controller.updateProgress(id, progress)));
      } catch (error) {
        controller.reject(id, error);
      }
    },
  };
  return controller;
}
