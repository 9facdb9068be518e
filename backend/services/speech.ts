/*
 * Plays a speech recognition service whose answer depends on the length of the sound, not on its
 * words. A caller first fetches a token and then posts the audio with it; a third route changes
 * the phrase that is given back. Tokens and phrase live in demo tables that the routes share.
 */
import type { Hono } from 'hono';
import { randomUUID } from 'node:crypto';

import { rest } from '../rest';
import { demoTable } from '../world/demoTable';
import { secondsOfSpeech } from '../world/oggOpus';

/** The same setting and default as in the app. */
const APP_KEY = process.env.EXPO_PUBLIC_NLS_APPKEY ?? 'FAKENLSAPPKEY000';
/**
 * In milliseconds, so ten minutes.
 */
const TOKEN_LIFETIME = 600_000;
/** Nobody says a word in less. */
const SHORTEST = 0.3;
/**
 * In seconds, like `SHORTEST`. Exactly 60 still passes.
 */
const LONGEST = 60;

/**
 * From a token to the moment it expires, in milliseconds.
 */
const tokens = demoTable(() => new Map<string, number>());
const understood = demoTable(() => ({ phrase: process.env.SPEECH_PHRASE ?? '配电房' }));

/**
 * The number goes into the body's `status`; the HTTP status is chosen in `refuse`.
 */
const refusals = {
  token: [40000001, 'Gateway:ACCESS_DENIED:The token is invalid'],
  appkey: [40020105, 'Meta:APPKEY_NOT_EXIST:Appkey not exist'],
  parameters: [40000003, 'Gateway:PARAMETER_INVALID'],
  sound: [40270002, 'ASR:AUDIO_INVALID'],
} as const;

/** Speech recognition: understands, whatever is said, the phrase that was set. */
export default (app: Hono) => {
  rest.post('mobile-openservice/nls/getToken', () => {
    const token = randomUUID().replaceAll('-', '');
    const expireTime = Date.now() + TOKEN_LIFETIME;
    tokens().set(token, expireTime);
    return { token, expireTime };
  });

  app.post('/stream/v1/asr', async c => {
    const refuse = (why: keyof typeof refusals) => {
      const [status, message] = refusals[why];
      return c.json({ task_id: randomUUID(), result: '', status, message }, why === 'token' ? 403 : 400);
    };
    const { appkey, format, sample_rate } = c.req.query();
    // An unknown token counts as expired at 0, so it is refused just as an overdue one is. This
    // check comes first, so a bad token gives 403 whatever else is wrong.
    if ((tokens().get(c.req.header('X-NLS-Token') ?? '') ?? 0) < Date.now()) return refuse('token');
    if (appkey !== APP_KEY) return refuse('appkey');
    if (format?.toUpperCase() !== 'OPUS' || sample_rate !== '16000') return refuse('parameters');
    const seconds = secondsOfSpeech(Buffer.from(await c.req.arrayBuffer()));
    if (seconds === undefined || seconds > LONGEST) return refuse('sound');
    // Sound of 0.2 seconds succeeds with no words, while 0.3 seconds already gives the phrase.
    return c.json({ task_id: randomUUID(), result: seconds < SHORTEST ? '' : understood().phrase, status: 20000000, message: 'SUCCESS' });
  });

  /** Sets what it understands from now on. */
  app.put('/_relay/phrase', async c => {
    const phrase = await c.req.text();
    understood().phrase = phrase;
    return c.body(null, 204);
  });
};
