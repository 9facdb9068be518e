import type { watchAcceleration as onPhone } from './motion';

/** A browser turns the page with the phone, so that the page always stands upright. */
export const watchAcceleration: typeof onPhone = () => () => {};
