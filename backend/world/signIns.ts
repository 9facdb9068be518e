import { createHmac, randomUUID, timingSafeEqual } from 'node:crypto';

import { DAY } from './clock';
import { demoTable } from './demoTable';
import { signInPrivateKey } from './keys';
import { findUserById, UserState, type User } from './organisations';

/**
 * `login`: what a sign-in hands out; `session`: its cookie for the micro-API gateway;
 * `service`: made from a login for the other back ends, and short-lived.
 */
export type Kind = 'login' | 'session' | 'service';

interface Ticket {
  kind: Kind;
  userId: string;
  /** The sign-in that it belongs to. */
  login: string;
  issued: number;
  expires: number;
}

export type Check = { user: User; ticket: Ticket } | { failed: 'invalid' | 'expired' | 'ended' };

const LOGIN_LIFETIME = 7 * DAY;
const SERVICE_LIFETIME = 600_000;

/** Tokens carry their own content under a signature, so a restart of this server signs nobody out. */
const sign = (text: string) => createHmac('sha256', signInPrivateKey).update(text).digest();

const endedLogins = demoTable(() => new Set<string>());
/** Tokens issued up to then are refused. */
const refusedUpTo = demoTable(() => ({ login: 0, session: 0, service: 0 }));

function issue(ticket: Omit<Ticket, 'issued'>): string {
  const text = Buffer.from(JSON.stringify({ ...ticket, issued: Date.now() })).toString('base64url');
  return `${text}.${sign(text).toString('base64url')}`;
}

function read(token: string): Ticket | undefined {
  const [text = '', signature = ''] = token.split('.');
  const given = Buffer.from(signature, 'base64url');
  const own = sign(text);
  if (given.length !== own.length || !timingSafeEqual(given, own)) return undefined;
  return JSON.parse(Buffer.from(text, 'base64url').toString()) as Ticket;
}

export function check(kind: Kind, token = ''): Check {
  const ticket = read(token);
  const user = ticket?.kind === kind ? findUserById(ticket.userId) : undefined;
  if (!ticket || !user || ticket.issued <= refusedUpTo()[kind]) return { failed: 'invalid' };
  if (ticket.expires <= Date.now()) return { failed: 'expired' };
  if (endedLogins().has(ticket.login) || user.userState !== UserState.valid) return { failed: 'ended' };
  return { user, ticket };
}

export function signIn({ userId }: User) {
  const ticket = { userId, login: randomUUID(), expires: Date.now() + LOGIN_LIFETIME };
  return { token: issue({ ...ticket, kind: 'login' }), session: issue({ ...ticket, kind: 'session' }), ...ticket };
}

export function signOut(loginToken: string): void {
  const ticket = read(loginToken);
  if (ticket) endedLogins().add(ticket.login);
}

export const serviceToken = ({ userId, login }: Ticket) =>
  issue({ kind: 'service', userId, login, expires: Date.now() + SERVICE_LIFETIME });

/** As if all tokens of a kind had run out, to see what the app does then. */
export function refuseIssued(kind: Kind): void {
  refusedUpTo()[kind] = Date.now();
}
