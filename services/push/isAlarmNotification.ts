import type { PhoneNotification } from '~/core/device/notifications';

interface PushTrigger {
  type: 'push';
  /** What the push service adds to its own messages. */
  alipushNotification?: { extra?: Fields | null } | null;
  payload?: Fields | null;
}
type Fields = Readonly<Record<string, unknown>>;

const isPush = (trigger: unknown): trigger is PushTrigger => (trigger as PushTrigger | null)?.type === 'push';

/** The first of these that is there tells what the notification is about. */
export function isAlarmNotification({ request: { trigger, content } }: PhoneNotification) {
  const pushed = isPush(trigger) ? (trigger.alipushNotification?.extra ?? trigger.payload) : undefined;
  return (pushed ?? content.data)?.service === 'alarm';
}
