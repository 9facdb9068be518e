import { HttpError, NetworkError, UnknownOutcomeError } from '~/core/errors/errors';
import { useConstant } from '~/core/tools/reactHooks';

/** Reads how the record stands. It gives what the write would have given, or nothing where the record doesn't hold it. */
type Find<Result> = () => Promise<Result | undefined>;

const isUnanswered = (error: unknown) => error instanceof NetworkError || error instanceof HttpError;

/** Finds a deletion: the service answers, but no longer gives the record. */
export const gone = (read: () => Promise<unknown>) => () =>
  read().then(
    () => undefined,
    error => (isUnanswered(error) ? Promise.reject(error) : true),
  );

function createSureWrite() {
  let unread: { what?: string } | undefined;

  async function look<Result>(find: Find<Result>, what?: string) {
    unread = { what };
    const found = await find().catch(error => {
      if (isUnanswered(error)) throw new UnknownOutcomeError(true);
      if (error instanceof UnknownOutcomeError) {
        // Another look would tell no more.
        unread = undefined;
        throw error;
      }
      // The service has answered: there is no such record for this user.
      return undefined;
    });
    unread = undefined;
    return found;
  }

  /** `what` names it, where a record that was found might as well come from another write of the same screen. */
  return async function write<Result>(send: () => Promise<Result>, find?: Find<Result>, what?: string): Promise<Result> {
    if (!find) return send();
    const done = unread && unread.what === what ? await look(find, what) : undefined;
    if (done !== undefined) return done;
    try {
      return await send();
    } catch (error) {
      if (!(error instanceof UnknownOutcomeError)) throw error;
      const found = await look(find, what);
      if (found === undefined) throw new NetworkError();
      return found;
    }
  };
}

/**
 * For the writes of a record that can be read again. One without a reply has succeeded if the service holds it, and failed if
 * it does not. Where that can't be read its outcome is unknown, and the next write reads first.
 */
export const useSureWrite = () => useConstant(createSureWrite);
