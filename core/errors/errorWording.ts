import { LOGIN_OVER, UnknownOutcomeError, WORDLESS } from './errors';
import { getUserAccessibleErrorMessage } from './userAccessible';

/** What is known of an error towards the user. */
export interface ErrorNoticeConfig {
  message?: string;
  notified?: boolean;
}

const NOTICE = '@@error_notice';
type Noticed = { [NOTICE]?: ErrorNoticeConfig };

// Errors kept in a store are frozen and can carry nothing themselves.
const ofFrozen = new WeakMap<object, ErrorNoticeConfig>();

const isObject = (error: unknown): error is Noticed & { message?: unknown; prettyMessage?: unknown } =>
  typeof error === 'object' && error !== null;

export function getErrorNoticeConfig(error: unknown, create?: false): ErrorNoticeConfig | undefined;
export function getErrorNoticeConfig(error: object, create: true): ErrorNoticeConfig;
export function getErrorNoticeConfig(error: unknown, create = false) {
  if (!isObject(error)) return undefined;
  const known = error[NOTICE] ?? ofFrozen.get(error);
  if (known || !create) return known;
  const config: ErrorNoticeConfig = {};
  if (Object.isExtensible(error)) Object.defineProperty(error, NOTICE, { value: config });
  else ofFrozen.set(error, config);
  return config;
}

export const isNoticeError = (error: unknown) => getErrorNoticeConfig(error) !== undefined;

/** Gives an error the text that users shall read; a text becomes an error. */
export function asNoticeError(error: string, message?: string): Error;
export function asNoticeError<E>(error: E, message?: string): E;
export function asNoticeError(error: unknown, message?: string) {
  if (typeof error === 'string') return asNoticeError(new Error(error), error);
  if (isObject(error)) {
    const config = getErrorNoticeConfig(error, true);
    if (message) config.message = message;
  }
  return error;
}

// A text has no identity: it counts as shown until the work that threw it is over.
const notifiedTexts = new Set<string>();
let forgetting: ReturnType<typeof setTimeout> | undefined;

/** Of an error that has been through the store its texts remain. */
const isLoginOver = (error: unknown) => isObject(error) && error.message === LOGIN_OVER;

export const isErrorNotified = (error: unknown) =>
  isLoginOver(error) || (typeof error === 'string' ? notifiedTexts.has(error) : (getErrorNoticeConfig(error)?.notified ?? false));

export function setErrorNotified(error: unknown) {
  if (typeof error === 'string') {
    notifiedTexts.add(error);
    clearTimeout(forgetting);
    forgetting = setTimeout(() => notifiedTexts.clear(), 0);
  } else if (isObject(error)) {
    getErrorNoticeConfig(error, true).notified = true;
  }
}

const networkFailures: unknown[] = ['Network Error', 'Network request failed'];
const wordless: unknown[] = Object.values(WORDLESS);

/** Why something failed, in words for users, if the error has any. */
export function getErrorReason(error: unknown) {
  if (typeof error === 'string') return wordless.includes(error) ? undefined : error;
  if (isObject(error)) {
    const { message } = getErrorNoticeConfig(error) ?? {};
    if (message) return message;
    if (wordless.includes(error.message)) return undefined;
    if (typeof error.prettyMessage === 'string') return error.prettyMessage;
    if (networkFailures.includes(error.message)) return '网络异常';
  }
  return getUserAccessibleErrorMessage(error);
}

/** For a notice that gives no reason: "保存失败" stands, unless nobody knows the outcome. */
export const getFailureText = (error: unknown, failure: string) =>
  error instanceof UnknownOutcomeError ? getPrettyErrorMessage(error, failure) : failure;

/** For a notice that gives the reason alone, or "保存失败" where there is none. Where nobody knows the outcome, it says of what. */
export const getReasonOr = (error: unknown, failure: string) =>
  error instanceof UnknownOutcomeError ? getPrettyErrorMessage(error, failure) : getErrorReason(error) || failure;

/** What a user reads of an error: "<base>: <reason>", or whichever of the two there is. "保存失败" becomes "保存结果未知" where nobody knows. */
export function getPrettyErrorMessage(error: unknown, base?: string) {
  const reason = getErrorReason(error);
  if (error instanceof UnknownOutcomeError && base?.endsWith('失败')) return base.slice(0, -2) + reason;
  // A refusal without words reads "保存失败" itself.
  const isSaid = reason && base?.endsWith(reason);
  return [base, isSaid ? undefined : reason].filter(Boolean).join(': ') || '出错了';
}
