const PREFIXES = ['k', 'M', 'G', 'T'] as const;

/** A figure in thousands ("k"), under the prefix at which it is at most 1000. */
export function formatKMGT(kilos: number): [value: number, prefix: string] {
  let [value, step] = [kilos, 0];
  for (; value > 1000 && step < PREFIXES.length - 1; step += 1) value /= 1000;
  return [value, PREFIXES[step]!];
}
