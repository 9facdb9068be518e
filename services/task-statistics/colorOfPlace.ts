/** Counted from 0. Places beyond the last colour share it. */
export const colorOfPlace = (colors: readonly string[], index: number) => colors[Math.min(index, colors.length - 1)];
