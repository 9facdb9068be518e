import { sceneChanged } from '~/core/device/secondTap';
import { LoginOverError, NetworkError } from '~/core/errors/errors';

/** Without a network, or its user, a write has reached no service. */
const hasReached = (error: unknown) => !(error instanceof NetworkError || error instanceof LoginOverError);

/**
 * Reloads what a write has changed, also where nobody knows whether it has, and where it was refused: a colleague may have been faster.
 * The write ends once that is done.
 */
export async function afterWrite<Result>(write: Promise<Result>, reload: (result?: Result) => unknown) {
  const [outcome] = await Promise.allSettled([write]);
  if (outcome.status === 'fulfilled') await reload(outcome.value);
  else if (hasReached(outcome.reason)) await reload();
  else return write;
  sceneChanged();
  return write;
}

/** A deletion that has failed is done all the same once nothing is left of it: a colleague was faster, or a former reply was lost. */
export const orGone = (deletion: Promise<unknown>, isLeft: () => Promise<boolean>) =>
  deletion.catch(async error => {
    if (!hasReached(error) || (await isLeft().catch(() => true))) throw error;
  });

/** Reads once more where something was written meanwhile: what set out before that tells of the time before it. */
export async function readAfterWrites<Found>(countWrites: () => number, read: () => Promise<Found>): Promise<Found> {
  const writes = countWrites();
  const found = await read();
  return writes === countWrites() ? found : readAfterWrites(countWrites, read);
}
