import { notifyError } from '~/core/kit/errorNotice';
import { useIsShown } from '~/core/tools/reactHooks';

/** The toasts of a report's write go on when its screen is left. From then on a failure must say which report it was. */
export function useNamedFailure() {
  const isShown = useIsShown();
  return <Result>(write: Promise<Result>, failure: string) =>
    write.catch((error: unknown) => {
      if (!isShown.current) notifyError(error, failure);
      throw error;
    });
}
