import { RequestError } from './RequestError';
import { callSoap } from './soap';
import { findElement, readText } from './xml';

/** The service refused, or its reply had no result. It carries no note: the alarm screens show it themselves. */
export class AlarmError extends RequestError {
  constructor(
    readonly code?: string,
    message?: string,
  ) {
    super(message);
  }
}

async function ask(operation: string, params: Record<string, string>, writes?: boolean) {
  const result = (await callSoap(operation, params, writes)) ?? '';
  const [code, text] = await Promise.all(
    ['ResultCode', 'ResultText'].map(name => {
      const source = findElement(result, name);
      return source === undefined ? undefined : readText(source);
    }),
  );
  if (code !== '0') throw new AlarmError(code, text);
  return text;
}

/** The current alarms of a bureau, with the service's own field names. */
export async function queryAlarms(buro: string, subburo: string): Promise<unknown[]> {
  const text = await ask('queryAlarms', { buro, subburo });
  return text === undefined ? [] : JSON.parse(text);
}

export const confirmAlarm = (eventid: string | number, username: string) => ask('confirm', { eventid: String(eventid), username }, true);
