const sets = new WeakMap<readonly unknown[], ReadonlySet<unknown>>();

/** The keys of a list as a set, made once for each list. */
export function keySet<K>(keys: readonly K[]) {
  let set = sets.get(keys) as ReadonlySet<K> | undefined;
  if (!set) sets.set(keys, (set = new Set(keys)));
  return set;
}

/** The list with the keys that `edit` leaves, new ones at its end; the same list when they are the same keys. */
export function editKeys<K>(keys: readonly K[], edit: (next: Set<K>) => void): readonly K[] {
  const old = keySet(keys);
  const next = new Set(old);
  edit(next);
  const list = [...next];
  if (next.size === old.size && list.every(key => old.has(key))) return keys;
  sets.set(list, next);
  return list;
}

/** Switches a key on or off, or over when no boolean is wanted; the same list when the key already is as wanted. */
export function toggleKey<K>(keys: readonly K[], key: K, wanted?: unknown, multiple = true): readonly K[] {
  const present = keys.includes(key);
  const on = typeof wanted === 'boolean' ? wanted : !present;
  if (on === present) return keys;
  if (!on) return keys.filter(other => other !== key);
  return multiple ? [...keys, key] : [key];
}
