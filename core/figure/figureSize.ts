/** Of a digit, over its height. */
const DIGIT = 0.58;
const LEAST = 9;

/** The font size, at most the usual one, at which the longest of these figures stands on one line of this width. */
export const figureSize = (figures: readonly string[], width: number, usual: number) =>
  Math.max(LEAST, Math.min(usual, Math.floor(width / (DIGIT * Math.max(1, ...figures.map(({ length }) => length))))));

const FIGURE = /^-?[\d.,]+$/;

/** The same for what may be no figure: other texts keep their size, and break. */
export const cellTextSize = (text: string, width: number, usual: number) => (FIGURE.test(text) ? figureSize([text], width, usual) : usual);
