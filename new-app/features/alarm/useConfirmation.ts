import { useMutation, useQueryClient, type QueryClient } from '@tanstack/react-query';
import { useId } from 'react';

import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';
import { notifyError } from '~/core/kit/errorNotice';
import { Messager } from '~/core/kit/Messager';
import { afterWrite } from '~/core/state/afterWrite';
import { useFunc, useIsShown } from '~/core/tools/reactHooks';

import { invalidateAlarms } from './queries';

/**
 * Confirmations of different subjects may run side by side, one of the same subject may not.
 * Each that was done, or may have been, refreshes the lists, and each failure shows.
 */
export function useConfirmation<Subject = void>(
  send: (subject: Subject) => Promise<unknown>,
  failure: string,
  /** Names the subject in the news of a failure that comes when the screen has been left. */
  nameOf: (subject: Subject) => string,
  refresh: (queryClient: QueryClient, subject: Subject) => unknown = invalidateAlarms,
) {
  const queryClient = useQueryClient();
  const isShown = useIsShown();
  const mutationKey = [useId()];
  const { mutate, isPending, variables } = useMutation({
    mutationKey,
    mutationFn: (subject: Subject) => afterWrite(send(subject), () => void refresh(queryClient, subject)),
    onError(error, subject) {
      if (isShown.current) Messager.error(getUserAccessibleErrorMessage(error) ?? failure);
      else notifyError(error, `${nameOf(subject)} ${failure}`.trim());
    },
  });
  const confirm = useFunc((subject: Subject) => {
    if (!queryClient.isMutating({ mutationKey, predicate: ({ state }) => state.variables === subject })) mutate(subject);
  });
  return { confirm, isPending, latest: variables };
}
