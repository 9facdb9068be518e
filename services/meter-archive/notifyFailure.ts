import { CustomApiError } from '~/core/errors/errors';
import { setErrorNotified } from '~/core/errors/errorWording';
import { Messager } from '~/core/kit/Messager';

/** Shows a refusal in the server's words or else in these, and any other failure in the last. */
export function notifyFailure(error: unknown, refused: string, failed = refused) {
  Messager.error(error instanceof CustomApiError ? error.message || refused : failed);
  setErrorNotified(error);
}
