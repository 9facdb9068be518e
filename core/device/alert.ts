import { type AlertButton, type AlertOptions, Alert as SystemAlert } from 'react-native';

import { restFromTaps } from './secondTap';

export interface DialogOptions extends AlertOptions {
  /** Takes the dialog away. The phone leaves its own standing, so whoever asks must pass over an answer that comes then. */
  signal?: AbortSignal;
}
type Show = (title: string, message?: string, buttons?: AlertButton[], options?: DialogOptions) => void;

/** Nobody sees the tap that closes a dialog of the system, so its second one is told by its time alone. */
const closing =
  <Given extends unknown[]>(then?: (...given: Given) => void) =>
  (...given: Given) => {
    restFromTaps();
    then?.(...given);
  };

/** The system's own dialog, which is missing in the browser. */
export const Alert: { alert: Show } = {
  alert: (title, message, buttons = [{}], { signal: _, ...options } = {}) =>
    SystemAlert.alert(
      title,
      message,
      buttons.map(button => ({ ...button, onPress: closing(button.onPress as () => void) })),
      { ...options, onDismiss: closing(options.onDismiss) },
    ),
};
