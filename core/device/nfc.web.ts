/*
 * Reads NFC tags in a browser and reports them through the events of `nfcEvents`. Where
 * `NDEFReader` exists it does the scanning; elsewhere an event stream from the local back end
 * supplies the tags. Both ways turn records into bytes for `tellRead`, and both end with the abort
 * signal of the one current `reading`.
 */
import { nfcFailures, tellRead, tellReadError } from './nfcEvents';

export { onReadError, onReadSuccess } from './nfcEvents';

/** Web NFC, which only some browsers of phones have. */
interface NDEFReader {
  scan(options: { signal: AbortSignal }): Promise<void>;
  onreading: (event: { message: { records: { recordType: string; mediaType?: string | null; data?: DataView | null }[] } }) => void;
  onreadingerror: () => void;
}

/**
 * Keyed by the name of the error that `scan` rejects with; names not listed count as `unstarted`.
 */
const failures: Partial<Record<string, string>> = {
  NotAllowedError: nfcFailures.refused,
  NotSupportedError: nfcFailures.missing,
  NotReadableError: nfcFailures.off,
};

const encode = (text: string) => new TextEncoder().encode(text);

async function readTags(reader: NDEFReader, signal: AbortSignal) {
  reader.onreadingerror = () => tellReadError({ message: nfcFailures.unread });
  // A record of a media type has the bare word "mime" as its `recordType`, so `mediaType` goes
  // first: "text/plain" is reported, not "mime". The payload is cut by offset and length because a
  // `DataView` may cover only part of its buffer.
  reader.onreading = ({ message }) =>
    tellRead({
      records: message.records.map(({ recordType, mediaType, data }) => ({
        type: encode(mediaType ?? recordType),
        payload: data ? new Uint8Array(data.buffer, data.byteOffset, data.byteLength) : new Uint8Array(),
      })),
    });
  // Aborting also makes `scan` reject, and a reading that was ended on purpose is no failure.
  await reader.scan({ signal }).catch(({ name }: Error) => {
    if (!signal.aborted) throw new Error(failures[name] ?? nfcFailures.unstarted);
  });
}

/** The desk of the local back end holds tags to the pages that read. */
const readDesk = (signal: AbortSignal) =>
  new Promise<void>((resolve, reject) => {
    const source = new EventSource('/_relay/tags');
    signal.addEventListener('abort', () => source.close());
    source.onopen = () => resolve();
    source.onerror = () => reject(new Error(nfcFailures.missing));
    source.onmessage = ({ data }: MessageEvent<string>) => {
      const records = JSON.parse(data) as { type: string; payload: string }[];
      tellRead({ records: records.map(({ type, payload }) => ({ type: encode(type), payload: encode(payload) })) });
    };
  });

let reading: AbortController | undefined;

/**
 * A reading still under way is ended first, so tags are not reported twice.
 */
export function beginReadNDEF() {
  endReadNDEF();
  reading = new AbortController();
  const Reader = Reflect.get(globalThis, 'NDEFReader') as (new () => NDEFReader) | undefined;
  return Reader ? readTags(new Reader(), reading.signal) : readDesk(reading.signal);
}

export function endReadNDEF() {
  reading?.abort();
}
