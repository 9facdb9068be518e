const { floor, imul } = Math;

/** Between -1 and 1: looks like chance, but hangs on nothing but the two whole numbers. */
export function noise(seed: number, step: number): number {
  let mixed = imul(seed ^ 0x9e3779b9, 0x85ebca6b) + imul(step, 0xc2b2ae35);
  mixed = imul(mixed ^ (mixed >>> 16), 0x7feb352d);
  mixed = imul(mixed ^ (mixed >>> 15), 0x846ca68b);
  return (mixed ^ (mixed >>> 16)) / 2 ** 31;
}

/** The same at whole steps, and without jumps between them. */
export function drift(seed: number, step: number): number {
  const whole = floor(step);
  const part = step - whole;
  const eased = part * part * (3 - 2 * part);
  return noise(seed, whole) * (1 - eased) + noise(seed, whole + 1) * eased;
}

export const seedOf = (text: string) => [...text].reduce((seed, letter) => imul(seed, 31) + letter.charCodeAt(0), 0) | 0;
