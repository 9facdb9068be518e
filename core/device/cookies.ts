import type { Cookie } from '@preeternal/react-native-cookie-manager';

export type { Cookie };

// Loaded when first needed: it fails where the app runs without its native part.
const manager = () =>
  (require('@preeternal/react-native-cookie-manager') as typeof import('@preeternal/react-native-cookie-manager')).default;

/** Writes a cookie as if the address had set it. */
export async function setCookie(url: string, cookie: Cookie) {
  await manager().set(url, cookie);
}

/** Removes every cookie that a request to the address would carry. */
export async function clearCookies(url: string) {
  const cookies = manager();
  const names = Object.keys(await cookies.get(url));
  await Promise.all(
    names.map(name =>
      // Older web views can't say where a cookie came from, and then remove none by its name.
      cookies.clearByName(url, name).catch(() => cookies.setFromResponse(url, `${name}=; Path=/; Max-Age=0`)),
    ),
  );
}
