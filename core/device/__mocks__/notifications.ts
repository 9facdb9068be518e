import type * as phone from '../notifications';

type Phone = typeof phone;

/** A phone that allows notifications and has none. */
export const createChannels = jest.fn<ReturnType<Phone['createChannels']>, []>(async () => {});
export const showWhileActive = jest.fn();
export const getNotificationPermission = jest.fn<ReturnType<Phone['getNotificationPermission']>, []>(async () => ({
  granted: true,
  canAskAgain: false,
}));
export const requestNotificationPermission = jest.fn(getNotificationPermission);
export const getLastOpened = jest.fn<ReturnType<Phone['getLastOpened']>, []>(async () => undefined);
export const onNotificationReceived = jest.fn<() => void, Parameters<Phone['onNotificationReceived']>>(() => () => {});
export const onNotificationOpened = jest.fn<() => void, Parameters<Phone['onNotificationOpened']>>(() => () => {});
