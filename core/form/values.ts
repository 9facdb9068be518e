import { isPlainObject } from 'es-toolkit';

/** Paths come in two notations, `a[0].b` and `a.0.b`; this gives the second. */
export const toPath = (name: string) => name.replace(/\[(\d+)\]/g, '.$1');

/** Any text as one piece of a path: the dot in a code such as "1.2" would cut it in two. Different texts stay different. */
export const escapeForPath = (text: string) => text.replace(/[\W_]/g, sign => `_${sign.charCodeAt(0)}_`);

type Fields = Record<string, unknown>;

/** The same record but for the value at the path. What is missing on the way is made: a list before a number, else a record. */
export function setIn<Node>(node: Node, path: string, value: unknown): Node {
  const [key = '', ...rest] = path.split('.');
  const changed = Array.isArray(node) ? [...node] : isPlainObject(node) ? { ...node } : /^\d+$/.test(key) ? [] : {};
  const fields = changed as Fields;
  fields[key] = rest.length > 0 ? setIn(fields[key], rest.join('.'), value) : value;
  return changed as Node;
}
