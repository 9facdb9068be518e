import { type AlertStatic, Alert as SystemAlert } from 'react-native';

import { restFromTaps } from './secondTap';

type Buttons = NonNullable<Parameters<AlertStatic['alert']>[2]>;

/** Nobody sees the tap that closes a dialog of the system, so its second one is told by its time alone. */
const closing =
  <Given extends unknown[]>(then?: (...given: Given) => void) =>
  (...given: Given) => {
    restFromTaps();
    then?.(...given);
  };

/** The system's own dialog, which is missing in the browser. */
export const Alert: Pick<AlertStatic, 'alert'> = {
  alert: (title, message, buttons = [{}], options = {}) =>
    SystemAlert.alert(title, message, buttons.map(button => ({ ...button, onPress: closing(button.onPress as () => void) })) as Buttons, {
      ...options,
      onDismiss: closing(options.onDismiss),
    }),
};
