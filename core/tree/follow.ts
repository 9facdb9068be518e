export const isLater = (value: unknown): value is PromiseLike<unknown> =>
  typeof (value as PromiseLike<unknown> | null | undefined)?.then === 'function';

/** Says when a load begins and ends. Its failure is for whoever started it. */
export function follow(loading: unknown, mark: (running: boolean) => void) {
  if (!isLater(loading)) return;
  const end = () => mark(false);
  mark(true);
  loading.then(end, end);
}
