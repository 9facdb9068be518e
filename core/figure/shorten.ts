import { widthOf } from './figureSize';

/** Names often differ only in the end, so one that is longer than so many font sizes loses its middle. */
export function shorten(name: string, length: number) {
  const letters = [...name];
  let short = name;
  for (let kept = letters.length - 1; kept > 1 && widthOf(short) > length; kept -= 1)
    short = [...letters.slice(0, Math.ceil(kept / 2)), '…', ...letters.slice(letters.length - Math.floor(kept / 2))].join('');
  return short;
}
