import { NetworkError } from '~/core/errors/errors';

import { asRequestError } from './RequestError';

/** Slices call the service, and a browser loads all slices at once: the package waits for the first call. */
export const loadXml = () =>
  import('fast-xml-parser').catch(() => {
    throw asRequestError(new NetworkError());
  });
