/*
 * Sends one recorded file to the speech service and returns its text. Parameters go into the
 * query, the token into a header and the file itself into the body.
 */
import { z } from 'zod';

import { NLS_APPKEY, NLS_URL } from '~/core/config/config';
import { sendBody } from '~/core/device/sendBody';
import { normalizeSearchParams } from '~/core/tools/normalizeSearchParams';

export type RecognitionParams = Record<string, string | number | boolean | undefined>;

/**
 * Everything besides these two is passed on as a query parameter.
 */
interface RecognitionRequest extends RecognitionParams {
  token: string;
  /** Of the recorded file. */
  uri: string;
}

const Recognition = z.object({ result: z.string(), status: z.number(), message: z.string().optional() });
const SUCCESS = 20000000;

/** The one sentence that a recording holds; empty when nothing was said. */
export async function asr({ token, uri, ...params }: RecognitionRequest, { signal }: { signal?: AbortSignal } = {}) {
  const query = new URLSearchParams(normalizeSearchParams({ appkey: NLS_APPKEY, ...params }));
  const reply = await sendBody(`${NLS_URL}/stream/v1/asr?${query}`, {
    method: 'POST',
    headers: { 'X-NLS-Token': token, 'Content-Type': 'application/octet-stream' },
    body: { uri },
    signal,
  });
  // Checked before parsing, since an error reply need not be JSON; its raw text goes into the
  // message instead.
  if (reply.status < 200 || reply.status > 299) throw new Error(`ASR response with status ${reply.status}, ${reply.text}`);
  const { result, status, message = '' } = Recognition.parse(JSON.parse(reply.text));
  // A reply can arrive with a good HTTP status and still report a failure in its body.
  if (status !== SUCCESS) throw new Error(`ASR failed with status ${status}, message: ${message}`);
  return result;
}
