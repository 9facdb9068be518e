import { UnknownOutcomeError } from '~/core/errors/errors';

/** Reloads what a write has changed, also where nobody knows whether it has. */
export async function afterWrite<Result>(write: Promise<Result>, reload: (result?: Result) => unknown) {
  try {
    const result = await write;
    void reload(result);
    return result;
  } catch (error) {
    if (error instanceof UnknownOutcomeError) void reload();
    throw error;
  }
}
