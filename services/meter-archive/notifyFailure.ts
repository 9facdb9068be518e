import { CustomApiError, UnknownOutcomeError } from '~/core/errors/errors';
import { isErrorNotified, setErrorNotified } from '~/core/errors/errorWording';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';

/** Shows a refusal in the server's words or else in these, and any other failure in the last. */
export function notifyFailure(error: unknown, refused: string, failed = refused) {
  if (isErrorNotified(error)) return;
  if (error instanceof UnknownOutcomeError) return notifyError(error, refused);
  Messager.error(error instanceof CustomApiError ? error.message || refused : failed);
  setErrorNotified(error);
}
