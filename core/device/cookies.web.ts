import type { Cookie } from '@preeternal/react-native-cookie-manager';

export type { Cookie };

// A page may neither read nor write the cookies that its scripts are kept from; the back end's relay does.
async function relay(method: string, body: object) {
  const reply = await fetch('/_relay/cookies', {
    method,
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(body),
  });
  if (!reply.ok) throw new Error(`The relay refused the cookies with status ${reply.status}`);
}

/** Writes a cookie as if the address had set it. */
export const setCookie = (_url: string, cookie: Cookie) => relay('POST', { cookies: [cookie] });

/** Removes every cookie that a request to the address would carry. */
export const clearCookies = (_url: string) => relay('DELETE', {});
