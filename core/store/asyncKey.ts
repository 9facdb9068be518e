/** Numbers objects by identity, from 0, without keeping them alive. */
function numberObjects() {
  const numbers = new WeakMap<object, number>();
  let next = 0;
  return (object: object) => {
    const number = numbers.get(object) ?? next++;
    numbers.set(object, number);
    return number;
  };
}

const idOf = numberObjects();
export const objectIdOf = (object: object) => String(idOf(object));

const numberOf = numberObjects();
const partOf = (value: unknown) => {
  if (typeof value === 'string') return JSON.stringify(value);
  const isObject = (typeof value === 'object' && value !== null) || typeof value === 'function';
  return String(isObject ? numberOf(value) : value);
};

/** A key text for a list of arguments: texts and numbers count by value, objects by identity. */
export const hash = (args: readonly unknown[]) => (args.length ? ['arg', ...args.map(partOf)].join('@') : '');
