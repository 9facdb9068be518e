import { XMLBuilder, XMLParser } from 'fast-xml-parser';
import type { Context } from 'hono';

import { answer, Handlers, refuse, type Handler, type Manner } from './answer';
import { lapse } from './lapses';

const handlers = new Handlers();

/**
 * The measurement and alarm service. The arguments are the texts of the operation's elements. What a handler
 * returns stands in the reply's `return` element: a text as it is, a record as one element for each field.
 */
export const soap = {
  on: (operation: string, handler: Handler) => {
    handlers.add(operation, handler);
  },
};

const parser = new XMLParser({ removeNSPrefix: true, parseTagValue: false });
const builder = new XMLBuilder({ ignoreAttributes: false });

const envelope = (body: object) =>
  builder.build({ 's:Envelope': { '@_xmlns:s': 'http://schemas.xmlsoap.org/soap/envelope/', 's:Body': body } });

const manner: Manner = {
  user: () => refuse('量测服务不识别用户'),
  reply: (c, result) => xml(c, { response: { return: result } }),
  refuse: (c, { message }) => xml(c, { 's:Fault': { faultcode: 's:Server', faultstring: message } }, 500),
};

function xml(c: Context, body: object, status: 200 | 500 = 200) {
  return c.body(envelope(body), status, { 'Content-Type': 'text/xml; charset=utf-8' });
}

export async function soapService(c: Context): Promise<Response> {
  const [operation, args] = readCall(await c.req.text());
  const handler = handlers.get(operation) ?? (() => refuse(lapse(`没有操作 ${operation}`)));
  return answer(c, manner, handler, { open: true }, async () => args);
}

function readCall(text: string): [operation: string, args: Record<string, unknown>] {
  try {
    const { Envelope } = parser.parse(text) as { Envelope?: { Body?: Record<string, Record<string, unknown>> } };
    return Object.entries(Envelope?.Body ?? {})[0] ?? ['', {}];
  } catch {
    return ['', {}];
  }
}
