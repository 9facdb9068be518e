import { call } from 'typed-redux-saga';

import { WEB_BASE_URL } from '~/core/config/config';
import type { ScannedCode } from '~/core/device/CodeCamera';
import type { LegacyNavigation } from '~/core/navigation/navigation';

export interface ScanContext {
  /** Of the scan screen, which the handler leaves when it takes the code. */
  navigation: LegacyNavigation;
}

/** Answers truly, at once, by a promise or as a task, when it has taken the code. */
export type QRCodeHandler = (context: ScanContext, code: ScannedCode) => unknown;

/** One handler that gives each of the given ones its turn, until one takes the code. */
export function composeQRCodeHander(...handlers: QRCodeHandler[]): QRCodeHandler | undefined {
  if (!handlers.length) return undefined;
  return function* askInTurn(context, code) {
    for (const handler of handlers) {
      const answer = yield* call(handler, context, code);
      if (answer) return answer;
    }
  };
}

/** What stands behind the question mark of a code's address. */
export interface CodeQuery {
  text: string;
  values: Readonly<Record<string, string>>;
}

interface CodeForm {
  /** Of the address, on the host of our web platform. */
  path: string;
  /** Each may stand before the address. */
  prefixes?: readonly string[];
  /** Values without which the code is left to the next handler. */
  needs?: readonly string[];
  /** Does with the code what it is for; its answer is the handler's. */
  take: (query: CodeQuery, context: ScanContext) => unknown;
}

const HOST = /^https?:\/\/([^/:]+)/.exec(WEB_BASE_URL)?.[1];

/** The handler of codes that hold an address of our web platform: all but the query must match to the letter. */
export const webCodeHandler = ({ path, prefixes = [], needs = [], take }: CodeForm): QRCodeHandler => {
  const starts = ['', ...prefixes].flatMap(prefix => ['http', 'https'].map(scheme => `${prefix}${scheme}://${HOST}${path}?`));
  return (context, { data }) => {
    const start = starts.find(known => data.startsWith(known));
    const text = start && data.slice(start.length);
    if (!text || /[\r\n]/.test(text)) return undefined;
    const values = Object.fromEntries(new URLSearchParams(text));
    return needs.every(name => values[name]) ? take({ text, values }, context) : undefined;
  };
};
