import AsyncStorage from '@react-native-async-storage/async-storage';
import type { z } from 'zod';

import { noop } from '~/core/tools/basics';

/** What one user has begun in another app, at a time in milliseconds. */
interface Begun {
  userNo?: string;
  openedAt: number;
}

/** Notes on the phone of what a user has gone to another app for: the system may end this one behind it. Each has an entry of its own. */
export function createNotes<Note extends Begun>(name: string, schema: z.ZodType<Note>) {
  const entryOf = ({ userNo = '', openedAt }: Note) => `${name}/${encodeURIComponent(userNo)}/${openedAt}`;

  async function readEntry(entry: string): Promise<Note | undefined> {
    try {
      return schema.parse(JSON.parse((await AsyncStorage.getItem(entry)) ?? ''));
    } catch {
      return undefined;
    }
  }

  return {
    readEntry,
    write: (note: Note) => AsyncStorage.setItem(entryOf(note), JSON.stringify(note)).catch(noop),
    drop: (note: Note) => AsyncStorage.removeItem(entryOf(note)).catch(noop),
    /** Those of all users. */
    async read(): Promise<Note[]> {
      const entries = (await AsyncStorage.getAllKeys().catch(() => [])).filter(entry => entry.startsWith(`${name}/`));
      return (await Promise.all(entries.map(readEntry))).filter(note => note !== undefined);
    },
  };
}
