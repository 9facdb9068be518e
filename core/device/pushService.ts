import { requireOptionalNativeModule } from 'expo';

/** The provider's push service, which brings messages to the phone also while the app is closed. */
interface PushService {
  initialize(): Promise<void>;
  setNotificationStyle(style: NotificationStyle): Promise<void>;
  /** Some releases of the service can't be switched. */
  turnOn?(): Promise<void>;
  turnOff?(): Promise<void>;
  /** From now on the phone gets what is sent to this user. */
  bindAccount(userNo: string): Promise<void>;
  unbindAccount(): Promise<void>;
}

interface NotificationStyle {
  id: number;
  isServerOptionFirst: boolean;
  /** Whether the service draws notifications itself while the app is open. */
  isBuildWhenAppInForeground: boolean;
  remindType: number;
}

/** Nothing in a build without the service. */
export const pushService = requireOptionalNativeModule<PushService>('PushService');
