import { parseList } from './parseList';
import { RequestError } from './RequestError';
import { callSoap } from './soap';
import { findElement, readText, textsIn } from './xml';

/** The service refused, or its reply had no result. It carries no note: the alarm screens show it themselves. */
export class AlarmError extends RequestError {
  constructor(
    readonly code?: string,
    message?: string,
  ) {
    super(message);
  }
}

/** Gives the result as it was written. */
async function ask(operation: string, params: Record<string, string>, writes?: boolean) {
  const reply = (await callSoap(operation, params, writes)) ?? '';
  const [code, result] = ['ResultCode', 'ResultText'].map(name => findElement(reply, name));
  if (code === undefined || readText(code) !== '0') throw new AlarmError(code && readText(code), result && readText(result));
  return result;
}

/** The current alarms of a bureau, with the service's own field names. */
export async function queryAlarms(buro: string, subburo: string): Promise<unknown[]> {
  const result = await ask('queryAlarms', { buro, subburo });
  return result === undefined ? [] : parseList(textsIn(result));
}

export const confirmAlarm = (eventid: string | number, username: string) => ask('confirm', { eventid: String(eventid), username }, true);
