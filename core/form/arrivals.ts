import { UserAccessibleError } from '~/core/errors/userAccessible';

/** What will still enter the values of a form, as the addresses of uploads. `tell` hears when something is on its way, and when no more. */
export function createArrivals(tell: () => void) {
  const coming = new Set<Promise<unknown>>();
  return {
    areComing: () => coming.size > 0,
    hold(work: Promise<unknown>) {
      coming.add(work);
      tell();
      void Promise.allSettled([work]).then(() => {
        coming.delete(work);
        tell();
      });
    },
    async whenWhole() {
      try {
        // More may be picked during the wait.
        while (coming.size > 0) await Promise.all(coming);
      } catch (cause) {
        throw new UserAccessibleError('有附件未能上传，请检查后重试', { cause });
      }
    },
  };
}
