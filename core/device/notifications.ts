import {
  AndroidImportance,
  addNotificationReceivedListener,
  addNotificationResponseReceivedListener,
  getLastNotificationResponseAsync,
  getPermissionsAsync,
  requestPermissionsAsync,
  setNotificationChannelAsync,
  setNotificationHandler,
} from 'expo-notifications';
import { Platform } from 'react-native';

/** A notification of this app on the phone, as far as the app looks at it. */
export interface PhoneNotification {
  date: number;
  request: {
    identifier: string;
    content: { title?: string | null; body?: string | null; data?: Record<string, unknown> | null };
    /** Tells where it comes from; one that was pushed brings its message along. */
    trigger: unknown;
  };
}

export interface NotificationChannel {
  name: string;
  description: string;
  importance: 'DEFAULT' | 'HIGH' | 'MAX';
  vibrates?: boolean;
}

export interface NotificationPermission {
  granted: boolean;
  /** Whether the system would still ask the user. */
  canAskAgain: boolean;
}

/** Users switch notifications by channel. Android knows them since API level 26. */
export async function createChannels(channels: Readonly<Record<string, NotificationChannel>>) {
  if (Platform.OS !== 'android' || Platform.Version < 26) return;
  await Promise.all(
    Object.entries(channels).map(([id, { name, description, importance, vibrates }]) =>
      setNotificationChannelAsync(id, {
        name,
        description,
        importance: AndroidImportance[importance],
        enableLights: true,
        ...(vibrates && { enableVibrate: true }),
      }),
    ),
  );
}

/** Shows what arrives while the app is open as it shows anything else. */
export const showWhileActive = () =>
  setNotificationHandler({
    handleNotification: async () => ({ shouldShowBanner: true, shouldShowList: true, shouldPlaySound: true, shouldSetBadge: true }),
  });

export const getNotificationPermission = (): Promise<NotificationPermission> => getPermissionsAsync();
export const requestNotificationPermission = (): Promise<NotificationPermission> => requestPermissionsAsync();

/** The notification that the user tapped last; it may have started the app. */
export const getLastOpened = async (): Promise<PhoneNotification | undefined> => (await getLastNotificationResponseAsync())?.notification;

type Listener = (notification: PhoneNotification) => void;

/** Tells of notifications that arrive while the app runs, until the returned function is called. */
export function onNotificationReceived(listener: Listener) {
  const subscription = addNotificationReceivedListener(listener);
  return () => subscription.remove();
}

/** Tells of notifications that the user taps. */
export function onNotificationOpened(listener: Listener) {
  const subscription = addNotificationResponseReceivedListener(({ notification }) => listener(notification));
  return () => subscription.remove();
}
