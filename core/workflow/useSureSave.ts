import { UnknownOutcomeError } from '~/core/errors/errors';
import { editsBetween } from '~/core/form/edits';
import { useSureWrite } from '~/core/state/useSureWrite';
import { useConstant } from '~/core/tools/reactHooks';

/**
 * As `useSureWrite`, for a record whose user may change his mind after a save without a reply, which the service may yet store. `undone`
 * names the fields that it had otherwise: they are the user's own, also where they stand again as they were loaded.
 */
export function useSureSave() {
  const write = useSureWrite();
  const unanswered = useConstant<object[][]>(() => []);

  /** `body` is given where the service keeps the values in other fields than the form. */
  return (values: object, body = values) => {
    const typed = [values, body];
    const edits = unanswered.flatMap(sent => typed.flatMap((fields, at) => [...editsBetween(sent[at], fields)]));
    const undone = new Set(edits.map(({ at }) => at.split('.', 1)[0]!));

    return {
      undone,
      async write<Result>(send: () => Promise<Result>, find?: () => Promise<Result | undefined>, isSend = false) {
        // To look whether it is done already is for a save that says the same once more, and for each send: it must not go out twice.
        const what = isSend || undone.size === 0 ? undefined : [...undone].join();
        try {
          const result = await write(send, find, what);
          unanswered.length = 0;
          return result;
        } catch (error) {
          if (error instanceof UnknownOutcomeError) unanswered.push(typed);
          throw error;
        }
      },
    };
  };
}
