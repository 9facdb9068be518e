/*
 * Imitates the phone's notifications in a page. `showNotification` tells the `received` listeners,
 * then shows a banner in a visible page or a browser notification otherwise; a click on either
 * tells the `opened` listeners. A notification that started the app is read from session storage
 * once, as the module loads, and `getLastOpened` keeps returning it.
 */
import type { NotificationPermission, PhoneNotification } from './notifications';

// A page shows notifications itself while it is looked at, and leaves them to the browser else.

type Listener = (notification: PhoneNotification) => void;

const received = new Set<Listener>();
const opened = new Set<Listener>();

const listenWith = (listeners: Set<Listener>) => (listener: Listener) => {
  listeners.add(listener);
  return () => void listeners.delete(listener);
};
export const onNotificationReceived = listenWith(received);
export const onNotificationOpened = listenWith(opened);

export const createChannels = async () => {};
export const showWhileActive = () => {};

/**
 * Only "default" means that the browser would still ask. Without the Notification API the answer
 * is undefined, and both fields are false.
 */
function permissionOf(answer = globalThis.Notification?.permission): NotificationPermission {
  return { granted: answer === 'granted', canAskAgain: answer === 'default' };
}
export const getNotificationPermission = async () => permissionOf();
export const requestNotificationPermission = async () => permissionOf(await Notification.requestPermission());

/** Left by whoever opens the app through a notification. */
const LAUNCHED_BY = 'opened-notification';
const launchedBy = sessionStorage.getItem(LAUNCHED_BY);
// Removed at once, so a reload in the same tab doesn't report the same notification again.
sessionStorage.removeItem(LAUNCHED_BY);
const last = launchedBy === null ? undefined : (JSON.parse(launchedBy) as PhoneNotification);

export const getLastOpened = async () => last;

/** What the push service does with a message that has come in. */
export function showNotification(notification: PhoneNotification) {
  const { title, body } = notification.request.content;
  const open = () => opened.forEach(listener => listener(notification));
  // Listeners hear of it in either case, whether or not the page is visible.
  received.forEach(listener => listener(notification));
  if (document.visibilityState === 'visible') {
    showBanner(title ?? '', body ?? '', open);
    return;
  }
  // The tag makes a notification with the same identifier replace the earlier one instead of
  // standing beside it.
  const shown = new Notification(title ?? '', { body: body ?? '', tag: notification.request.identifier });
  shown.onclick = () => {
    shown.close();
    window.focus();
    open();
  };
}

const SHOWN_FOR = 6000;
const banner = `position:fixed; z-index:99999; top:8px; left:50%; width:min(374px, calc(100vw - 16px)); box-sizing:border-box;
  transform:translateX(-50%); padding:12px 16px; border:0; border-radius:16px; text-align:start; cursor:pointer;
  background:#fff; color:#333; font:14px/1.5 system-ui, sans-serif; box-shadow:0 4px 20px rgba(0,0,0,.25)`;

/**
 * The banner goes away after `SHOWN_FOR` milliseconds, six seconds, or on a click, which also
 * stops the timer.
 */
function showBanner(title: string, body: string, open: () => void) {
  const button = document.createElement('button');
  button.style.cssText = banner;
  for (const [text, style] of [
    [title, 'font-weight:600'],
    [body, 'color:#666'],
  ] as const) {
    const line = document.createElement('div');
    line.style.cssText = `${style}; overflow-wrap:anywhere`;
    // Set as text, so markup in a message is shown literally and not interpreted.
    line.textContent = text;
    button.append(line);
  }
  const close = () => button.remove();
  const timer = setTimeout(close, SHOWN_FOR);
  button.onclick = () => {
    clearTimeout(timer);
    close();
    open();
  };
  document.body.append(button);
}
