import { setErrorNotified } from '~/core/errors/errorWording';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { noop } from '~/core/tools/basics';

export const LACKS_FILES = '有附件未能上传，请检查后重试';

/** What will still enter the values of a form, as the addresses of uploads. `tell` hears when something is on its way, and when no more. */
export function createArrivals(tell: () => void, subject: () => string | undefined) {
  const coming = new Set<Promise<unknown>>();
  /** Of what has failed: whether it is still to be had. No submission has stopped for it yet. */
  const failed = new Set<() => boolean>();
  const stops = new Set<() => void>();
  let timesLetGo = 0;
  const isLacking = () => [...failed].some(isWaiting => isWaiting());
  return {
    areComing: () => coming.size > 0,
    isWhole: () => coming.size === 0 && !isLacking(),
    /** What is on its way keeps nothing else waiting, and its failure is nobody's business any more. */
    letGo() {
      timesLetGo++;
      stops.forEach(stop => stop());
    },
    hold(work: Promise<unknown>, isWaiting: () => boolean = () => false, stop: () => void = noop) {
      const heldAt = timesLetGo;
      const arrival = work
        .catch(error => {
          if (heldAt !== timesLetGo) setErrorNotified(error);
          failed.add(isWaiting);
          throw error;
        })
        .finally(() => {
          coming.delete(arrival);
          stops.delete(stop);
          tell();
        });
      arrival.catch(noop);
      coming.add(arrival);
      stops.add(stop);
      tell();
    },
    async whenWhole() {
      try {
        // More may be picked during the wait.
        while (coming.size > 0) await Promise.all(coming);
        if (isLacking()) throw new Error('An upload has failed before');
      } catch (cause) {
        throw new UserAccessibleError([subject(), LACKS_FILES].filter(Boolean).join(' '), { cause });
      } finally {
        // The user knows now, and may do without it.
        failed.clear();
      }
    },
  };
}
