/** Choices that look like chance and come out the same at each start. */
export function seeded(seed: number) {
  let state = seed;
  const next = () => {
    state = (state + 0x6d2b79f5) | 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  /** A whole number, both ends included. */
  const between = (low: number, high: number) => low + Math.floor(next() * (high - low + 1));
  const pick = <T>(list: readonly T[]): T => {
    if (!list.length) throw new Error('Nothing to pick from');
    return list[between(0, list.length - 1)] as T;
  };
  return { next, between, pick, chance: (share: number) => next() < share };
}

export type Chance = ReturnType<typeof seeded>;
