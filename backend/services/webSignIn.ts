/*
 * Lets a phone sign somebody in on a web page. `/sso` stores a fresh code, draws it, and has the
 * page ask once a second for its state. Meanwhile the app checks the code and confirms it through
 * two legacy calls. Both sides meet in `codes`: the confirmation writes the user there, and the
 * next poll reads it.
 */
import type { Hono } from 'hono';
import { html, raw } from 'hono/html';
import { randomUUID } from 'node:crypto';

import { refuse } from '../answer';
import { legacy } from '../legacy';
import { demoTable } from '../world/demoTable';
import type { User } from '../world/organisations';

type QrCode = { toString: (text: string, options: { type: 'svg'; margin: number }) => Promise<string> };
/**
 * The module is loaded at the first drawing, not when the server starts.
 */
const draw: QrCode['toString'] = (text, options) => (require('qrcode') as QrCode).toString(text, options);

const LIFETIME = 5 * 60_000;

/** The codes that pages show, and who has signed in by them. */
const codes = demoTable(() => new Map<string, { expires: number; user?: User }>());

/**
 * A code is open while it is known, unconfirmed and not yet expired. In every other case the
 * answer is undefined, so callers can't tell these cases apart.
 */
const openCode = (id: string) => {
  const code = codes().get(id);
  return code && !code.user && code.expires > Date.now() ? code : undefined;
};

const page = (content: ReturnType<typeof html>) =>
  html`<!doctype html>
    <html lang="zh-CN">
      <meta charset="utf-8" />
      <meta name="viewport" content="width=device-width, initial-scale=1" />
      <title>登录</title>
      <style>
        body {
          display: grid;
          place-content: center;
          justify-items: center;
          gap: 20px;
          min-height: 100vh;
          margin: 0;
          background: #eef2f6;
          color: #4a4a4a;
          font:
            16px/1.6 system-ui,
            sans-serif;
          text-align: center;
        }
        svg {
          display: block;
          width: 240px;
          padding: 20px;
          border-radius: 12px;
          background: #fff;
        }
        h1 {
          margin: 0;
          font-size: 22px;
          color: #027bde;
        }
        p {
          margin: 0;
        }
      </style>
      ${content}
    </html>`;

/** The web platform's sign-in page: its code is confirmed on a phone on which somebody is signed in. */
export default (app: Hono) => {
  app.get('/sso', async c => {
    // The drawn address carries the code's id as its query. Whoever opens that address in a
    // browser gets a hint to scan with the app, and no new code is made.
    if (new URL(c.req.url).search)
      return c.html(
        page(
          html`<h1>扫码登录</h1>
            <p>请用手机应用的“扫一扫”扫描此二维码</p>`,
        ),
      );
    const id = randomUUID();
    // Stored before the page goes out, since the page's first poll would otherwise be told that
    // the code has lapsed.
    codes().set(id, { expires: Date.now() + LIFETIME });
    // Codes name the host without its port, and the app takes no others.
    const code = await draw(`http://${new URL(c.req.url).hostname}/sso?${id}`, { type: 'svg', margin: 0 });
    return c.html(
      page(
        html`<h1>扫码登录</h1>
          ${raw(code)}
          <p id="state">请用手机应用扫一扫</p>
          <script>
            const watch = setInterval(async () => {
              const state = await (await fetch('/sso/state/${id}')).text();
              if (!state) return;
              document.getElementById('state').textContent = state;
              clearInterval(watch);
            }, 1000);
          </script>`,
      ),
    );
  });

  app.get('/sso/state/:id', c => {
    const id = c.req.param('id');
    const { user } = codes().get(id) ?? {};
    // The user is looked at first, because a confirmed code is no longer open and would be
    // reported as lapsed. An empty text means "still waiting", and the page polls on; any other
    // text is shown and ends the polling.
    return c.text(user ? `${user.userName}，您已登录` : openCode(id) ? '' : '二维码已失效，请刷新页面');
  });

  // The answer is the text `true` or `false`, not a boolean.
  legacy.on('Inner_ValidateSSOQrcode', '', '', ({ text }) => String(openCode(text('qrcodeId')) !== undefined));
  legacy.on('Inner_GenerateSSOTicket', '', '', ({ text, user }) => {
    const code = openCode(text('qrcodeId')) ?? refuse('二维码已失效');
    // This changes the object held in `codes`, and it also closes the code: a second confirmation
    // is refused.
    code.user = user;
    return 'true';
  });
};
