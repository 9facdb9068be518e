/**
 * The names of several records that a form holds as one text, one for each of their ids. A name may hold the separator itself: the last
 * takes whatever is left, so that all joined again are the text as it was.
 */
export function splitNames(text: unknown, count: number, separator = ',') {
  const pieces = String(text ?? '').split(separator);
  return [...pieces.slice(0, count - 1), pieces.slice(count - 1).join(separator)];
}

interface Joined {
  id?: unknown;
  name?: unknown;
}

/** The joined names without one of them; nothing where it is not there. */
function without(text: string, name: unknown, separator: string) {
  const all = `${separator}${text}${separator}`;
  const one = `${separator}${String(name)}${separator}`;
  if (!name || !all.includes(one)) return undefined;
  return all.replace(one, () => separator).slice(separator.length, -separator.length);
}

interface JoinOptions {
  separator?: string;
  /** The name of an earlier pick, where it is known by more than the text. */
  nameOf?: (id: string) => unknown;
}

/**
 * The names of what was picked as one text, in place of what the form held. Where a name holds the separator itself, nobody can tell which
 * piece is whose: the earlier picks keep the text that they had, without the names of those that were taken away.
 */
export function joinNames(picked: readonly Joined[], held?: Joined, { separator = ',', nameOf = () => undefined }: JoinOptions = {}) {
  const names = picked.map(({ name }) => name);
  const text = String(held?.name ?? '');
  const ids = String(held?.id ?? '').split(',');
  if (text.split(separator).length <= ids.length) return names.join(separator);
  // Whoever was taken away and picked again stands behind those that stayed.
  let stayed = 0;
  const gone: string[] = [];
  for (const id of ids) {
    if (id === String(picked[stayed]?.id)) stayed += 1;
    else gone.push(id);
  }
  const left = gone.reduce<string | undefined>((rest, id) => rest && without(rest, nameOf(id), separator), text);
  return (left && stayed ? [left, ...names.slice(stayed)] : names).join(separator);
}
