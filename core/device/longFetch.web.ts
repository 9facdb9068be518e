import { takeTurns } from '~/core/tools/takeTurns';

const PORTION = 500_000;

/** `fetch` for replies of millions of characters: the page would not react while a browser makes one text of them. */
export async function longFetch(...request: Parameters<typeof fetch>) {
  const reply = await fetch(...request);
  const { status, statusText, headers } = reply;
  async function text() {
    const body = await reply.blob();
    const decoder = new TextDecoder();
    const turn = takeTurns();
    const texts: string[] = [];
    for (let from = 0; from < body.size; from += PORTION) {
      await turn();
      texts.push(decoder.decode(await body.slice(from, from + PORTION).arrayBuffer(), { stream: true }));
    }
    return texts.join('');
  }
  return { status, statusText, headers, text };
}
