import { type ComponentType, type ReactNode, useEffect, useState } from 'react';

/**
 * A component whose code loads when it is first shown. Shown again after a failure, it loads again.
 * React's own `lazy` would hold the screen back for 300 ms after its spinner, however soon the code is there.
 */
export function late<Props extends object>(load: () => Promise<{ default: ComponentType<Props> }>, waiting: ReactNode) {
  let loaded: ComponentType<Props> | undefined;

  return function Late(props: Props) {
    const [{ Loaded, error }, setOutcome] = useState<{ Loaded?: ComponentType<Props>; error?: unknown }>({ Loaded: loaded });
    useEffect(() => {
      // Not `loaded`: the code may have come for another between this one's drawing and its effect.
      if (Loaded) return;
      load().then(
        ({ default: component }) => setOutcome({ Loaded: (loaded = component) }),
        (reason: unknown) => setOutcome({ error: reason }),
      );
    }, [Loaded]);
    if (error) throw error;
    return Loaded ? <Loaded {...props} /> : waiting;
  };
}
