/** An empty record for what has an id. Without a prototype, "constructor" and "__proto__" are ids like any other. */
export const byId = <Value>(): Record<string | number, Value> => Object.create(null);
