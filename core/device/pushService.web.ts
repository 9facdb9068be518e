import type { PhoneNotification } from './notifications';
import { showNotification } from './notifications.web';

// The local back end sends the messages, to the account that is bound.

let isOn = false;
let account = '';
let source: EventSource | undefined;
let release: (() => void) | undefined;

/** A browser keeps only six connections to one server, for all its pages together: one page listens for all. */
function connect() {
  source?.close();
  source = undefined;
  release?.();
  release = undefined;
  if (!isOn) return;
  let isWanted = true;
  release = () => (isWanted = false);
  void navigator.locks.request('push', () => {
    if (!isWanted) return undefined;
    const own = new EventSource(`/_relay/push/messages?account=${encodeURIComponent(account)}`);
    own.onmessage = ({ data }: MessageEvent<string>) => showNotification(JSON.parse(data) as PhoneNotification);
    source = own;
    return new Promise<void>(resolve => (release = resolve));
  });
}

export const pushService = {
  initialize: async () => {},
  setNotificationStyle: async () => {},
  async turnOn() {
    isOn = true;
    connect();
  },
  async turnOff() {
    isOn = false;
    connect();
  },
  async bindAccount(userNo: string) {
    account = userNo;
    connect();
  },
  async unbindAccount() {
    account = '';
    connect();
  },
};
