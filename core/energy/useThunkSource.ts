import { useMemo } from 'react';

import type { Loader } from '~/core/query/useRequest';
import type { AppDispatch, RootState } from '~/core/store/AppStore';
import { useAppDispatch } from '~/core/store/hooks';

interface Thunk<Args, Result> {
  (args: Args): (dispatch: AppDispatch, getState: () => RootState, extra: undefined) => { abort(): void; unwrap(): Promise<Result> };
  typePrefix: string;
}

/** A store's load as the source of `useAnalysis`, which then tells of wait and failure; a load that it cancels stores nothing. */
export function useThunkSource<Result, Args extends object>(thunk: Thunk<Args, Result>) {
  const dispatch = useAppDispatch();
  return useMemo(
    (): Loader<Args, Result> => ({
      name: thunk.typePrefix,
      load(args, { signal }) {
        // A copy: a thunk may refuse to start while it still winds up a run with the very same record.
        const task = dispatch(thunk({ ...args }));
        signal.addEventListener('abort', () => task.abort());
        return task.unwrap();
      },
    }),
    [dispatch, thunk],
  );
}
