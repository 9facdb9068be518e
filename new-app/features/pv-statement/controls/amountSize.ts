/** Of a character of an amount, over its height. */
const WIDTH = 0.49;

const sizes = [
  [14, 'text-sm'],
  [12, 'text-xs'],
  [10, 'text-[10px]'],
] as const;

export type AmountSize = (typeof sizes)[number][1];

/** The largest size at which amounts of so many characters stand on a line of this width; none if even the smallest is too large. */
export const amountSize = (characters: number, width: number) => sizes.find(([size]) => characters * size * WIDTH <= width)?.[1];
