/** Nothing, or a text of blanks: what a required field refuses. */
export const isEmpty = (value: unknown) => value == null || (typeof value === 'string' && value.trim() === '');
