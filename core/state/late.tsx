import { type ComponentType, lazy, type ReactNode, Suspense, useState } from 'react';

/** A component whose code loads when it is first shown. Shown again after a failure, it loads again. */
export function late<Props extends object>(load: () => Promise<{ default: ComponentType<Props> }>, waiting: ReactNode) {
  let failed = true;
  let current: ComponentType<Props>;
  const request = () =>
    lazy(() =>
      load().catch((error: unknown) => {
        failed = true;
        throw error;
      }),
    ) as ComponentType<Props>;

  return function Late(props: Props) {
    // Held while it shows: a failure must reach the boundary above, not start the next load.
    const [{ Loaded }] = useState(() => {
      if (failed) current = request();
      failed = false;
      return { Loaded: current };
    });
    return (
      <Suspense fallback={waiting}>
        <Loaded {...props} />
      </Suspense>
    );
  };
}
