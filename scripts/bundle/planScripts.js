/** A smaller shared script costs more as a request than it saves. */
const SMALLEST = 8_000;

/** All that a module needs before it can run, each with the module that leads to it by the shortest way. */
function reach(start, importsOf, known = new Map()) {
  const found = new Map(known.has(start) ? [] : [[start, null]]);
  for (const module of found.keys()) {
    for (const other of importsOf(module)) if (!found.has(other) && !known.has(other)) found.set(other, module);
  }
  return found;
}

/** The bytes that would be loaded in vain if two scripts were one. */
function waste(one, other) {
  let both = 0;
  for (const user of one.users) if (other.users.has(user)) both++;
  return (one.users.size - both) * other.size + (other.users.size - both) * one.size;
}

/** Joins each small shared script to the one with which it wastes least. */
function joinSmall(scripts) {
  const left = [...scripts];
  for (;;) {
    left.sort((one, other) => other.size - one.size);
    if (left.length < 2 || left.at(-1).size >= SMALLEST) return left;
    const small = left.pop();
    const wastes = left.map(script => waste(small, script));
    const host = left[wastes.indexOf(Math.min(...wastes))];
    host.modules.push(...small.modules);
    host.size += small.size;
    for (const user of small.users) host.users.add(user);
  }
}

/**
 * Shares modules out among scripts. The first holds what the entry imports; of the rest, those that the same `import()`s need
 * travel together. `needs` gives the places in `late` of the scripts that each `import()` waits for.
 */
module.exports = function planScripts({ entry, importsOf, lateImportsOf, sizeOf }) {
  const first = reach(entry, importsOf);
  const targets = new Set([...first.keys()].flatMap(lateImportsOf));
  const reached = new Map();
  const usersOf = new Map();
  for (const target of targets) {
    const user = reached.size;
    reached.set(target, [...reach(target, importsOf, first).keys()]);
    for (const module of reached.get(target)) {
      if (!usersOf.has(module)) usersOf.set(module, []);
      usersOf.get(module).push(user);
      for (const next of lateImportsOf(module)) targets.add(next);
    }
  }

  const groups = new Map();
  for (const [module, users] of usersOf) {
    const key = users.join();
    if (!groups.has(key)) groups.set(key, { users: new Set(users), modules: [], size: 0 });
    groups.get(key).modules.push(module);
    groups.get(key).size += sizeOf(module);
  }
  const all = [...groups.values()];
  const shared = joinSmall(all.filter(({ users }) => users.size > 1));
  const late = [...shared, ...all.filter(({ users }) => users.size === 1)].map(({ modules }) => modules);

  const placeOf = new Map(late.flatMap((modules, place) => modules.map(module => [module, place])));
  const placesOf = modules => [...new Set(modules.map(module => placeOf.get(module)))].sort((one, other) => one - other);
  return { first, late, needs: new Map([...reached].map(([target, modules]) => [target, placesOf(modules)])) };
};
