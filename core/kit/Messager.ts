import type { IconDescriptor } from './Icon';

export type ToastType = 'info' | 'success' | 'warn' | 'error' | 'loading';

export interface ToastRequest {
  /** A toast takes the place of the one shown under the same key. */
  key?: string;
  text?: string;
  type?: ToastType;
  icon?: IconDescriptor;
  /** Milliseconds; 0 for a toast that stays until it is closed. */
  duration?: number;
  onClose?: () => void;
}

/** Closes its toast when called; awaiting it waits for the close. */
export interface ToastHandle extends PromiseLike<void> {
  (): void;
  key: string;
  promise: Promise<void>;
  catch: Promise<void>['catch'];
}

export type ShownToast = ToastRequest & Required<Pick<ToastRequest, 'key' | 'duration' | 'onClose'>>;
export type MessageEvent = { type: 'show'; payload: ShownToast } | { type: 'close'; payload: string };
type Listener = (event: MessageEvent) => void;

const listeners = new Set<Listener>();

export const messageEmitter = {
  emit: (event: MessageEvent) => listeners.forEach(listener => listener(event)),
  subscribe(listener: Listener) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

const SHORT = 1500;
let lastKey = 0;

const close = (key: string) => messageEmitter.emit({ type: 'close', payload: key });

function show(request: ToastRequest): ToastHandle {
  const { key = `__msg_${++lastKey}`, duration = SHORT, onClose } = request;
  const promise = new Promise<void>(resolve => {
    const closed = () => {
      resolve();
      onClose?.();
    };
    messageEmitter.emit({ type: 'show', payload: { ...request, key, duration, onClose: closed } });
  });
  return Object.assign(() => close(key), {
    key,
    promise,
    // oxlint-disable-next-line unicorn/no-thenable -- callers await the handle itself
    then: promise.then.bind(promise),
    catch: promise.catch.bind(promise),
  }) as ToastHandle;
}

type Detail = string | number | (() => void) | undefined;

/** Takes one request, or a text with a key, a duration and a close callback, each of which may be left out. */
const typed =
  (type: ToastType) =>
  (message: string | ToastRequest, ...details: [key?: Detail, duration?: Detail, onClose?: Detail]) =>
    typeof message === 'object'
      ? show({ ...message, type })
      : show({
          type,
          text: message,
          key: details.find(detail => typeof detail === 'string'),
          duration: details.find(detail => typeof detail === 'number'),
          onClose: details.find(detail => typeof detail === 'function'),
        });

/** Short messages in the middle of the screen, from anywhere in the code. */
export const Messager = {
  SHORT,
  LONG: 2500,
  FOREVER: 0,
  show,
  info: typed('info'),
  success: typed('success'),
  warn: typed('warn'),
  error: typed('error'),
  loading: typed('loading'),
  close,
};
