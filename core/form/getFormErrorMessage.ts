import { FORM_ERROR } from './FormInstance';

type Node = Record<string, unknown>;

function messageOf(entry: unknown) {
  if (typeof entry === 'string') return entry;
  if (typeof entry !== 'object' || entry === null) return undefined;
  const { prettyMessage, message } = entry as Node;
  return [prettyMessage, message].find(text => typeof text === 'string');
}

function* messagesIn(entry: unknown): Generator<string> {
  const message = messageOf(entry);
  if (message !== undefined) yield message;
  else if (typeof entry === 'object' && entry !== null) {
    const { [FORM_ERROR]: ofList, ...members } = entry as Node;
    for (const member of [ofList, ...Object.values(members)]) yield* messagesIn(member);
  }
}

/** What a user reads of a form's errors: that of the form as a whole, else those of its fields, one a line. */
export const getFormErrorMessage = (errors: object | undefined = {}) =>
  messageOf((errors as Node)[FORM_ERROR]) ?? [...messagesIn(errors)].join('\n');
