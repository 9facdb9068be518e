import { MEASURE_NAME_SPACE } from '~/core/config/config';

import { soapService } from '../backEnds';
import { send } from '../pipeline';
import { loadXml } from './loadXml';
import { asRequestError } from './RequestError';

type Node = { [name: string]: unknown };

const WRITING = { ignoreAttributes: false, attributeNamePrefix: '@' };
// Texts stay as they came: a blank or a leading zero counts.
const READING = { parseTagValue: false, trimValues: false, htmlEntities: true };

const envelope = (operation: string, params: Record<string, string>) => ({
  'v:Envelope': {
    '@xmlns:i': 'http://www.w3.org/1999/XMLSchema-instance',
    '@xmlns:d': 'http://www.w3.org/1999/XMLSchema',
    '@xmlns:c': 'http://schemas.xmlsoap.org/soap/encoding/',
    '@xmlns:v': 'http://schemas.xmlsoap.org/soap/envelope/',
    'v:Header': '',
    'v:Body': {
      [`n0:${operation}`]: {
        '@id': 'o0',
        '@c:root': '1',
        '@xmlns:n0': MEASURE_NAME_SPACE,
        ...Object.fromEntries(Object.entries(params).map(([name, text]) => [name, { '@i:type': 'd:string', '#text': text }])),
      },
    },
  },
});

/** The first element of this name, at any depth. */
export function findElement(node: unknown, name: string): unknown {
  if (typeof node !== 'object' || node === null) return undefined;
  if (name in node) return [(node as Node)[name]].flat()[0];
  for (const child of Object.values(node)) {
    const found = findElement(child, name);
    if (found !== undefined) return found;
  }
  return undefined;
}

/** Calls the measurement and alarm service; gives the `return` element of its reply, or nothing if that has none. */
export async function callSoap(operation: string, params: Record<string, string>, writes?: boolean) {
  const { XMLBuilder, XMLParser } = await loadXml();
  const body = new XMLBuilder(WRITING).build(envelope(operation, params));
  return send({ ...soapService, restate: asRequestError }, { body, writes }, reply => {
    try {
      return findElement(new XMLParser(READING).parse(reply.text()), 'return');
    } catch {
      return undefined;
    }
  });
}
