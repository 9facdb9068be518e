import { delay } from '~/core/tools/basics';

/**
 * For tests that use `draw`: until the test ends, calls that hold this text get the JSON that `reply` makes, after `time` on
 * the fake clock. They still reach the back end, and stand among the calls that were sent.
 */
export function answerWith(text: string, reply: () => unknown, time = 0) {
  const before = fetch;
  undoings.unshift(() => (globalThis.fetch = before));
  globalThis.fetch = async (url, init) => {
    const own = await before(url, init);
    if (!`${String(url)} ${String(init?.body)}`.includes(text)) return own;
    if (time) await delay(time);
    return new Response(JSON.stringify(reply()), { headers: { 'content-type': 'application/json' } });
  };
}

const undoings: (() => unknown)[] = [];
afterEach(() => undoings.splice(0).forEach(undo => undo()));
