/*
 * Collects pairs of device and tag, then asks for them all in one SOAP call. The reply is an XML
 * element holding JSON text, which is parsed, checked for its code and sorted by device and tag. A
 * reply that cannot be read, or whose code is not 0, ends in a `MeasureError`.
 */
import dayjs from 'dayjs';
import { isPlainObject } from 'es-toolkit';

import { byId } from '~/core/tools/byId';

import { ApiRequest } from './ApiRequest';
import { pairsOf } from './getDeviceMeasureValue';
import { NOTE_API_ERR, RequestError } from './RequestError';
import { callSoap } from './soap';
import { readText } from './xml';

type Id = string | number;

export interface Reading {
  value: number | string | null;
  /** When it was measured, in milliseconds. */
  t: number;
}

/** By device and measure tag. What was asked for and not answered is there without a reading. */
export type Measurements = Record<string, Record<string, Reading | undefined>>;

export class MeasureError extends RequestError {
  /** Without a code the reply could not be read. */
  constructor(
    readonly code?: unknown,
    readonly reason?: string,
  ) {
    // The wording for a refused request needs both parts: code 3 without a reason is worded as a
    // reply that could not be read.
    super(code !== undefined && reason ? '量测信息请求错误' : '量测信息解析错误', 'MeasureError');
    this.note = { id: NOTE_API_ERR, title: '量测异常', text: this.message, type: 'warn' };
  }
}

interface Answer {
  errorCode?: unknown;
  errorReason?: string;
  content?: { DEV_ID: Id; MEASURETAG: string; T: string; VALUE: Reading['value'] }[];
}

function parse(text: string): Answer {
  try {
    // `Object` turns a parsed `null` into an empty object, so taking it apart cannot throw and the
    // missing code is reported.
    return Object(JSON.parse(text));
  } catch {
    throw new MeasureError();
  }
}

/** Asks for the current values of any number of devices in one call. */
export class MeasureRequest extends ApiRequest<Measurements> {
  private readonly pairs: { DEVID: Id; MEASURETAG: string }[] = [];

  static setup(devices: Id | Id[], tags: string | string[]) {
    return new MeasureRequest().addDevMeasure(devices, tags);
  }

  addDevMeasure(devices: Id | Id[], tags: string | string[]) {
    this.pairs.push(...pairsOf(devices, tags).map(([DEVID, MEASURETAG]) => ({ DEVID, MEASURETAG })));
    return this;
  }

  protected async perform() {
    const reply = await callSoap('batchQueryMeasureJSON', { devJsonStr: JSON.stringify({ DEVIDLIST: this.pairs }) });
    const { errorCode, errorReason, content } = parse(readText(reply ?? ''));
    // Compared strictly, so the text `'0'` counts as a failure too.
    if (errorCode !== 0) throw new MeasureError(errorCode, errorReason);
    if (!Array.isArray(content)) throw new Error('The reply of the measurement service has no list');

    const measurements: Measurements = byId();
    // Every pair gets its place first, so that an unanswered one is still there as undefined.
    for (const { DEVID, MEASURETAG } of this.pairs) (measurements[DEVID] ??= {})[MEASURETAG] = undefined;
    for (const { DEV_ID, MEASURETAG, T, VALUE } of content.filter(isPlainObject)) {
      (measurements[DEV_ID] ??= {})[MEASURETAG] = { value: VALUE, t: dayjs(T).valueOf() };
    }
    return measurements;
  }
}
