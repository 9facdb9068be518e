import { getItem, setItem } from 'expo-secure-store';

/** Small secrets, encrypted by the phone. Reading and writing are done when the call returns. */
export const secureStore = {
  /** Nothing, too, when the phone can't decrypt the entry any more, as after a restored backup. */
  read(key: string): string | null {
    try {
      return getItem(key);
    } catch {
      return null;
    }
  },
  write: (key: string, text: string) => setItem(key, text),
};
