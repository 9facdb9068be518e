import { TASK_CANCEL } from '@redux-saga/symbols';
import type { Task } from 'redux-saga';
import { useEffect, useState } from 'react';

import { getUserAccessibleErrorMessage } from '~/core/api/userAccessible';

import { Messager } from './Messager';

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

export const isErrorNotified = (error: unknown) =>
  typeof error === 'string' ? notifiedTexts.has(error) : (getErrorNoticeConfig(error)?.notified ?? false);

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

function reasonOf(error: unknown) {
  if (typeof error === 'string') return error;
  if (isObject(error)) {
    const { message } = getErrorNoticeConfig(error) ?? {};
    if (message) return message;
    if (typeof error.prettyMessage === 'string') return error.prettyMessage;
    if (networkFailures.includes(error.message)) return '网络异常';
  }
  return getUserAccessibleErrorMessage(error);
}

/** What a user reads of an error: "<base>: <reason>", or whichever of the two there is. */
export const getPrettyErrorMessage = (error: unknown, base?: string) =>
  [base, reasonOf(error)].filter(Boolean).join(': ') || '出错了';

let lastKey = 0;
export const getMsgKey = (prefix: string) => `__${prefix}_${++lastKey}`;

/** A toast key of the component's own; its toast closes when the component goes. */
export function useMessageKey() {
  const [key] = useState(() => getMsgKey('ContextMsg'));
  useEffect(() => () => void setTimeout(() => Messager.close(key), 0), [key]);
  return key;
}

export interface NotifyErrorOptions {
  baseMessage?: string;
  messageKey?: string;
  /** Show only errors that were made for users to read. */
  ignoreNonNoticeError?: boolean;
}

/** Shows an error, unless it has been shown. */
export function notifyError(error: unknown, options: string | NotifyErrorOptions = {}) {
  const { baseMessage, messageKey, ignoreNonNoticeError } = typeof options === 'string' ? { baseMessage: options } : options;
  if (isErrorNotified(error) || (ignoreNonNoticeError && !isNoticeError(error))) return;
  Messager.error(getPrettyErrorMessage(error, baseMessage), messageKey);
  setErrorNotified(error);
}

export interface OperationOptions {
  key?: string;
  /** "提交" gives "提交中...", "提交成功" and "提交失败". */
  operation?: string;
  loadingText?: string;
  successText?: string;
  errorText?: string;
}

async function notifyOperation(
  work: PromiseLike<unknown>,
  running: boolean,
  prefix: string,
  options: string | OperationOptions = {},
) {
  const { key = getMsgKey(prefix), operation, ...texts } = typeof options === 'string' ? { operation: options } : options;
  const text = (given: string | undefined, suffix: string, fallback = suffix) => given ?? (operation ? operation + suffix : fallback);

  if (running) Messager.loading(text(texts.loadingText, '中...', 'loading...'), key, Messager.FOREVER);
  try {
    if ((await work) === TASK_CANCEL) Messager.close(key);
    else Messager.success(text(texts.successText, '成功'), key);
  } catch (error) {
    if (isErrorNotified(error)) Messager.close(key);
    else notifyError(error, { baseMessage: text(texts.errorText, '失败'), messageKey: key });
  }
}

/** Follows a side-effect task with one toast: running, then done or failed. */
export function notifySagaTask(task: Pick<Task, 'isRunning' | 'isCancelled' | 'toPromise'>, options?: string | OperationOptions) {
  const end = task.toPromise().then(() => (task.isCancelled() ? TASK_CANCEL : undefined));
  return notifyOperation(end, task.isRunning(), 'SagaTaskMsg', options);
}

export const notifyPromise = (work: PromiseLike<unknown>, options?: string | OperationOptions) =>
  notifyOperation(work, true, 'PormiseMsg', options);
