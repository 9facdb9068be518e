import { XMLBuilder, XMLParser } from 'fast-xml-parser';

import { MEASURE_NAME_SPACE } from '~/core/config/config';

import { soapService } from '../backEnds';
import { send } from '../pipeline';
import { asRequestError } from './RequestError';

type Node = { [name: string]: unknown };

const builder = new XMLBuilder({ ignoreAttributes: false, attributeNamePrefix: '@' });
// Texts stay as they came: a blank or a leading zero counts.
const parser = new XMLParser({ parseTagValue: false, trimValues: false, htmlEntities: true });

const envelope = (operation: string, params: Record<string, string>) =>
  builder.build({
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
export const callSoap = (operation: string, params: Record<string, string>) =>
  send({ ...soapService, restate: asRequestError }, { body: envelope(operation, params) }, reply => {
    try {
      return findElement(parser.parse(reply.text()), 'return');
    } catch {
      return undefined;
    }
  });
