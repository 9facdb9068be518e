import { useSureWrite } from '~/core/state/useSureWrite';

interface StoredFile {
  uuid?: string | null;
  fileName?: string | null;
}

/**
 * For files that a service keeps for a record: one whose upload had no reply is looked for among them, also before it is picked and sent
 * again. `held` gives those that the form knows, `read` those that the service holds.
 */
export function useSureUpload<Stored extends StoredFile>(
  held: () => readonly Stored[],
  read: () => Promise<readonly Stored[] | null | undefined>,
) {
  const write = useSureWrite();
  return (send: () => Promise<Stored>, fileName: string, size = 0) => {
    const isNew = ({ uuid }: Stored) => !held().some(other => other.uuid === uuid);
    const find = async () => (await read())?.find(stored => stored.fileName === fileName && isNew(stored));
    return write(send, find, `${fileName} ${size}`);
  };
}
