import { useMutation, useQueryClient } from '@tanstack/react-query';
import { useId } from 'react';

import { notifyError } from '~/core/kit/errorNotice';
import { useUntilLeft } from '~/core/navigation/useUntilLeft';
import { afterWrite } from '~/core/state/afterWrite';
import { useFunc } from '~/core/tools/reactHooks';

import { invalidateAlarms } from './queries';

/**
 * Confirmations of different subjects may run side by side, one of the same subject may not.
 * Each refreshes the lists, and each failure shows.
 */
export function useConfirmation<Subject = void>(
  send: (subject: Subject) => Promise<unknown>,
  failure: string,
  /** Names the subject in the news of a failure that comes when the screen has been left. */
  nameOf: (subject: Subject) => string,
) {
  const queryClient = useQueryClient();
  const untilLeft = useUntilLeft();
  const mutationKey = [useId()];
  const { mutate, isPending, variables } = useMutation({
    mutationKey,
    mutationFn: (subject: Subject) =>
      untilLeft(
        afterWrite(send(subject), () => void invalidateAlarms(queryClient)),
        `${nameOf(subject)} ${failure}`.trim(),
      ),
    onError: error => notifyError(error, { otherwise: failure }),
  });
  const confirm = useFunc((subject: Subject) => {
    if (!queryClient.isMutating({ mutationKey, predicate: ({ state }) => state.variables === subject })) mutate(subject);
  });
  return { confirm, isPending, latest: variables };
}
