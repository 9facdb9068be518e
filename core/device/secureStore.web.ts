// A page has no encrypted store. Its own storage keeps a reloaded page signed in.
const entry = (key: string) => `secure:${key}`;

export const secureStore = {
  read: (key: string): string | null => localStorage.getItem(entry(key)),
  write: (key: string, text: string) => localStorage.setItem(entry(key), text),
};
