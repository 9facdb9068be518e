import { clamp, sumBy } from 'es-toolkit';
import { PixelRatio } from 'react-native';

/** Over the font size: digits are of one width, what stands between them is half as wide, and some signs are as wide as high. */
const [DIGIT, NARROW, SQUARE] = [0.56, 0.28, 1];
const narrow = /[\s.,:·]/;
const square = /[A-Z%]|[^\0-\xff]/;

/** How wide a text is, over its font size. */
export const widthOf = (text: string) => sumBy([...text], sign => (narrow.test(sign) ? NARROW : square.test(sign) ? SQUARE : DIGIT));

/** Of the smallest letters that can be read. */
const LEAST = 7.5;

/**
 * The font size, at most the usual one, at which what is so many font sizes long stands on one line of this width, after the phone
 * has enlarged it by its own setting. A chart's texts it leaves as they are: for them `enlarged` is 1.
 */
export const fittingSize = (length: number, width: number, usual: number, enlarged = PixelRatio.getFontScale()) =>
  clamp(Math.floor((width / length / enlarged) * 2) / 2, LEAST / enlarged, usual);

/** The same for the longest of these figures. */
export const figureSize = (figures: readonly string[], width: number, usual: number, enlarged?: number) =>
  fittingSize(Math.max(0, ...figures.map(widthOf)), width, usual, enlarged);

const FIGURE = /^-?[\d.,]+$/;

/** The same for what may be no figure: other texts keep their size, and break. */
export const cellTextSize = (text: string, width: number, usual: number) => (FIGURE.test(text) ? figureSize([text], width, usual) : usual);
