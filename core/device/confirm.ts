import type { AlertButton } from 'react-native';

import { Alert } from './alert';

interface Question {
  title: string;
  message: string;
  yes: string;
  no?: string;
  /** Of the button that says yes. */
  style?: AlertButton['style'];
  /** Whether a tap beside the dialog closes it, as the second one of a double tap would. */
  cancelable?: boolean;
}

/** Asks the user; closing the dialog without an answer means no. */
export const confirm = ({ title, message, yes, no = '取消', style, cancelable = false }: Question) =>
  new Promise<boolean>(resolve =>
    Alert.alert(
      title,
      message,
      [
        { text: no, style: 'cancel', onPress: () => resolve(false) },
        { text: yes, style, onPress: () => resolve(true) },
      ],
      { cancelable, onDismiss: () => resolve(false) },
    ),
  );
