import { UnknownOutcomeError } from '~/core/errors/errors';
import { getPrettyErrorMessage } from '~/core/errors/errorWording';

const LONGEST = 20;

/** A failure's own message where it is short enough to have been written for users. */
export function briefMessage(error: unknown, otherwise: string) {
  if (error instanceof UnknownOutcomeError) return getPrettyErrorMessage(error);
  const message = error instanceof Error ? error.message : '';
  return message && message.length <= LONGEST ? message : otherwise;
}
