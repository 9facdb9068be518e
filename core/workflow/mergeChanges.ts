import { withTimeout } from 'es-toolkit';

import { editsBetween } from '~/core/form/edits';
import { withinLogin } from '~/core/login/loginToken';

interface Versions<Values> {
  /** What the user's changes began from. */
  loaded: Partial<Values>;
  /** The record as it stands by now; absent where it couldn't be read. */
  held: Values | undefined;
  /** Each begins with a field, and goes on with those that are chosen with it: an id's name, or what follows from a choice. */
  choices?: readonly (readonly string[])[];
  /** Fields that are the user's own though they are as he began: see `useSureSave`. */
  undone?: ReadonlySet<string>;
}

/**
 * What a save sends: the user's own changes over what others have saved meanwhile. Not for a record with steps: its old step tells the
 * service that somebody else has sent it on.
 */
export function mergeChanges<Values extends object>(edited: Values, { loaded, held, choices = [], undone }: Versions<Values>): Values {
  if (!held) return edited;
  const entries = Object.entries(edited);
  const isOwn = ([key, value]: [string, unknown]) => undone?.has(key) || !editsBetween(Reflect.get(loaded, key), value).next().done;
  const own = new Set(entries.filter(isOwn).map(([key]) => key));
  // What is added is looked at in its turn.
  for (const key of own) for (const [first, ...others] of choices) if (first === key) others.forEach(other => own.add(other));
  return { ...held, ...Object.fromEntries(entries.filter(([key]) => own.has(key))) };
}

/** Milliseconds. The user waits for his save meanwhile. */
const TIME_TO_READ = 5000;

/** Reads a record just before it is saved. Where that fails or takes too long, the save must still go out. */
export const readNewest = <Values>(read: () => Promise<Values | null | undefined>) =>
  withinLogin(async () => (await withTimeout(read, TIME_TO_READ).catch(() => undefined)) ?? undefined);
