import { useEffect, type ReactNode } from 'react';

import { isWayBack, useTaps } from '~/core/device/secondTap';

/** As on the phone. Before all other listeners, and above whatever stands outside the app's own root. */
export function TapShield({ children }: { children: ReactNode }) {
  const taps = useTaps();
  useEffect(() => {
    const listeners = new AbortController();
    const listen = (type: 'pointerdown' | 'mousedown' | 'click', listener: (event: MouseEvent) => void) =>
      window.addEventListener(type, listener, { capture: true, signal: listeners.signal });
    const swallow = (event: MouseEvent) => {
      event.preventDefault();
      event.stopImmediatePropagation();
    };

    listen('pointerdown', ({ clientX, clientY, timeStamp, target }) =>
      taps.begin({ x: clientX, y: clientY, time: timeStamp, isOnWayBack: isWayBack(target) }),
    );
    // A field takes the focus, and a drop-down opens, before the click.
    listen('mousedown', event => taps.isSecond() && swallow(event));
    listen('click', event => {
      // A key and a script click too, without a count.
      if (event.detail === 0) return;
      if (taps.isSecond()) swallow(event);
      else taps.end(event.timeStamp);
    });
    return () => listeners.abort();
  }, [taps]);
  return children;
}
