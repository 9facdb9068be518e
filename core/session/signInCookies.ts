import { MICRO_API_BASE_URL } from '~/core/config/config';
import { clearCookies, setCookie } from '~/core/device/cookies';
import { noop } from '~/core/tools/basics';

import { SECURITY } from './endpoints';

// One after another: a sign-in right after a sign-out must find the old cookies gone, and keep its own.
let last: Promise<unknown> = Promise.resolve();
const inTurn = (work: () => Promise<unknown>) => (last = last.then(work).catch(noop));

/** A comma ends a cookie, but not the one inside a date. */
const BETWEEN_COOKIES = /,(?=\s*[^\s;,=]+=)/;

function parse(text: string) {
  const [pair = '', ...rest] = text.split(';').map(part => part.trim());
  const at = pair.indexOf('=');
  const attributes = new Map(
    rest.map(part => {
      const [name = '', value = ''] = part.split(/=(.*)/s);
      return [name.toLowerCase(), value];
    }),
  );
  return { name: pair.slice(0, at), value: pair.slice(at + 1), attributes };
}

/** The phone takes "None" from secure cookies only, and would lose any other. */
const sameSiteOf = (attributes: Map<string, string>) => {
  const wanted = attributes.get('samesite')?.toLowerCase();
  if (wanted === 'none') return attributes.has('secure') ? wanted : undefined;
  return wanted === 'lax' || wanted === 'strict' ? wanted : undefined;
};

/** Lets the reply's session cookies last as long as the login; without it they would go with the app. */
export function adoptSignInCookies(setCookies: string | null, path: string, expireTime: number) {
  const expires = new Date(expireTime).toISOString();
  for (const { name, value, attributes } of (setCookies ?? '').split(BETWEEN_COOKIES).map(parse)) {
    if (!name || attributes.has('expires') || attributes.has('max-age')) continue;
    void inTurn(() =>
      setCookie(`${MICRO_API_BASE_URL}/${path}`, {
        name,
        value,
        path: attributes.get('path'),
        domain: attributes.get('domain'),
        secure: attributes.has('secure'),
        httpOnly: attributes.has('httponly'),
        sameSite: sameSiteOf(attributes),
        expires,
      }),
    );
  }
}

export const forgetSignInCookies = () => void inTurn(() => clearCookies(`${MICRO_API_BASE_URL}/${SECURITY}/passport/login/mfa`));

export const signInCookiesSettled = () => last;
