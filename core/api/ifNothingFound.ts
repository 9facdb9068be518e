import { MicroApiError } from '~/core/errors/errors';

const NOTHING_FOUND = 60003;

/** For a row's `recover`: the micro-API refuses a search that finds nothing. It gives `empty` then, and passes on all other errors. */
export const ifNothingFound =
  <Empty>(empty: Empty) =>
  (error: unknown) => {
    if (error instanceof MicroApiError && error.code === NOTHING_FOUND) return empty;
    throw error;
  };
