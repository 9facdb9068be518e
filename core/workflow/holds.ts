import { isRecord } from '~/core/tools/isRecord';

const isBlank = (value: unknown) => value == null || value === '' || (Array.isArray(value) && value.length === 0);

/** Whether a service has kept what was sent. It may give a number as a text and nothing as null, and add fields of its own. */
export function holds(held: unknown, sent: unknown): boolean {
  if (isBlank(sent)) return isBlank(held);
  if (Array.isArray(sent)) return Array.isArray(held) && held.length === sent.length && sent.every((entry, at) => holds(held[at], entry));
  if (isRecord(sent)) return isRecord(held) && Object.entries(sent).every(([key, value]) => holds(held[key], value));
  return String(held) === String(sent);
}

/** Whether a record that was read again holds all by which a write has changed it. What is the form's own never reaches the service. */
export const holdsChanges = (held: object, sent: object, before: object, ownToForm: readonly string[] = []) =>
  Object.entries(sent).every(
    ([key, value]) => ownToForm.includes(key) || holds(Reflect.get(held, key), value) || holds(Reflect.get(before, key), value),
  );
