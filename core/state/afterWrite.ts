import { sceneChanged } from '~/core/device/secondTap';
import { UnknownOutcomeError } from '~/core/errors/errors';

/** Reloads what a write has changed, also where nobody knows whether it has. The write ends once that is done. */
export async function afterWrite<Result>(write: Promise<Result>, reload: (result?: Result) => unknown) {
  const [outcome] = await Promise.allSettled([write]);
  if (outcome.status === 'fulfilled') await reload(outcome.value);
  else if (outcome.reason instanceof UnknownOutcomeError) await reload();
  else return write;
  sceneChanged();
  return write;
}
