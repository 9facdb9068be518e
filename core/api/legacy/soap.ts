import { escape } from 'es-toolkit';

import { MEASURE_NAME_SPACE } from '~/core/config/config';

import { soapService } from '../backEnds';
import { send } from '../pipeline';
import { asRequestError } from './RequestError';
import { findElement } from './xml';

const envelope = (operation: string, params: Record<string, string>) =>
  `<v:Envelope xmlns:i="http://www.w3.org/1999/XMLSchema-instance" xmlns:d="http://www.w3.org/1999/XMLSchema" ` +
  `xmlns:c="http://schemas.xmlsoap.org/soap/encoding/" xmlns:v="http://schemas.xmlsoap.org/soap/envelope/"><v:Header/>` +
  `<v:Body><n0:${operation} id="o0" c:root="1" xmlns:n0="${MEASURE_NAME_SPACE}">` +
  Object.entries(params)
    .map(([name, text]) => `<${name} i:type="d:string">${escape(text)}</${name}>`)
    .join('') +
  `</n0:${operation}></v:Body></v:Envelope>`;

/** Calls the measurement and alarm service; gives what stands in the `return` element of its reply, or nothing if that has none. */
export const callSoap = (operation: string, params: Record<string, string>, writes?: boolean) =>
  send({ ...soapService, restate: asRequestError }, { body: envelope(operation, params), writes }, reply =>
    findElement(reply.text(), 'return'),
  );
