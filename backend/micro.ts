/*
 * Service modules register handlers by path, and each one lands both in a `Handlers` table and on
 * a Hono route that runs it through `answer` with this gateway's `manner`. The manner finds the
 * user by the session cookie and writes results and refusals as JSON. Handlers wrap their own
 * results with the envelope builders, since `reply` adds nothing.
 */
import { Hono, type Context } from 'hono';
import { getCookie } from 'hono/cookie';

import { answer, Handlers, Refusal, refuse, type Access, type Handler, type Manner } from './answer';
import { lapse } from './lapses';
import { check } from './world/signIns';

export const SESSION_COOKIE = 'SESSION';

/** The micro-API gateway: knows the user by a cookie and answers in one envelope. */
export const microGateway = new Hono();

/**
 * A message in `data` replaces the default one because the spread comes last; `simple` relies on
 * that.
 */
const envelope = (type: string, data: object) => ({ code: 200, type, data: { message: '操作成功', ...data } });

export const entity = (value: unknown) => envelope('EntityData', { entity: value ?? null });
export const list = (rows: readonly unknown[]) => envelope('ListData', { list: rows });
/** These rows; without any, the refusal by which the micro-API says so. */
export const found = <Row>(rows: readonly Row[], message = '没有查询到数据') => (rows.length ? rows : refuse(message, 60003));
export const simple = (message: string) => envelope('SimpleData', { message });
export const page = (rows: readonly unknown[], pageNo: number, pageSize: number) => {
  // Pages count from 1: page 2 of size 10 shows rows 10 to 19. Past the last page the list is
  // empty, while `totalCount` still counts all rows.
  const shown = rows.slice((pageNo - 1) * pageSize, pageNo * pageSize);
  const totalPage = Math.ceil(rows.length / pageSize);
  return envelope('PageListData', {
    list: shown,
    recordCount: shown.length,
    totalCount: rows.length,
    pageNo,
    pageSize,
    totalPage,
  });
};

const manner: Manner = {
  user: c => {
    const session = check('session', getCookie(c, SESSION_COOKIE));
    if ('user' in session) return session.user;
    return session.failed === 'expired' ? refuse('登录已过期，请重新登录', 40102, 401) : refuse('用户未登录', 40100, 401);
  },
  reply: (c, result) => c.json(result),
  // A refusal without a status goes out as HTTP 200, so only `code` tells it from a success.
  refuse: (c, { code, message, status }) =>
    c.json({ code: code ?? (status === 500 ? 50000 : 60000), type: 'ErrorData', data: { message } }, status ?? 200),
};

const handlers = new Handlers();

const on = (method: string) => (path: string, handler: Handler, access?: Access) => {
  handlers.add(`${method} ${path}`, handler);
  microGateway.on(method, `/${path}`, c => answer(c, manner, handler, access));
};

/** Paths as the app names them, without a leading slash. */
export const micro = { get: on('GET'), post: on('POST') };

export const noMicroApi = (c: Context) => manner.refuse(c, new Refusal(lapse(`没有接口 ${c.req.path}`), 40400, 404));
