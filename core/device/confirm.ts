import type { AlertButton } from 'react-native';

import { Alert } from './alert';
import { asDialog } from './back';

interface Dialog {
  title: string;
  message: string;
  /** Whether a tap beside the dialog closes it, as the second one of a double tap would. */
  cancelable?: boolean;
  /** It concerns the phone, whoever is signed in. */
  outlivesLogin?: boolean;
}

interface Choice<Answer> extends Pick<AlertButton, 'text' | 'style'> {
  answer: Answer;
}

interface Question extends Dialog {
  yes: string;
  no?: string;
  /** Of the button that says yes. */
  style?: AlertButton['style'];
}

const open = new Set<AbortController>();

/** When a login ends, what its user was asked counts as closed: the next one must not answer it. */
export const withdrawQuestions = () => open.forEach(question => question.abort());

/** Gives the answer of the button that was pressed, or nothing if the dialog was closed without one. */
export async function ask<Answer>({ title, message, cancelable = false, outlivesLogin }: Dialog, choices: readonly Choice<Answer>[]) {
  const question = new AbortController();
  if (!outlivesLogin) open.add(question);
  const { signal } = question;
  const answered = new Promise<Answer | undefined>(resolve => {
    const close = () => resolve(undefined);
    signal.addEventListener('abort', close);
    const buttons = choices.map(({ answer, ...button }) => ({ ...button, onPress: () => resolve(answer) }));
    Alert.alert(title, message, buttons, { cancelable, onDismiss: close, signal });
  });
  // Whoever asked must still be there when its user comes back and answers.
  const given = await asDialog(answered);
  open.delete(question);
  return given;
}

/** Asks the user; closing the dialog without an answer means no. */
export async function confirm({ yes, no = '取消', style, ...dialog }: Question) {
  const choices: Choice<boolean>[] = [
    { text: no, style: 'cancel', answer: false },
    { text: yes, style, answer: true },
  ];
  return (await ask(dialog, choices)) === true;
}
