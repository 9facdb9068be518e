/*
 * Supplies the two handlers that make an `Outcome` of a request's result or error, so that callers
 * check `success`.
 */
import { createApiMiddleware, type ApiRequest } from '~/core/api/legacy/ApiRequest';
import { RequestError } from '~/core/api/legacy/RequestError';
import { notified } from '~/core/notice/notices';

/** How a dispatched request ended; a skipped one has the result "ignored". */
export type Outcome = { success: true; result: unknown } | { success: false; error: unknown };

declare module '~/core/store/AppStore' {
  interface AppDispatch {
    (request: ApiRequest): Promise<Outcome>;
  }
}

const apiMiddleware = createApiMiddleware<Outcome, Outcome>(
  result => ({ success: true, result }),
  error => {
    // A note may be one value or a list; `flat` turns either into arguments.
    if (error instanceof RequestError && error.note) notified(...[error.note].flat());
    return { success: false, error };
  },
);

export default apiMiddleware;
