import { useEffect, useEffectEvent } from 'react';

/**
 * Gives the browser's own back button to `onBack` while `active`: the router follows that one without asking any screen.
 * A browser lets a page do so once for each time that it was touched, and an old one never.
 */
export function useBrowserBack(active: boolean, onBack: () => void) {
  const hold = useEffectEvent((event: NavigateEvent) => {
    const isBack = event.navigationType === 'traverse' && event.destination.index < (navigation.currentEntry?.index ?? 0);
    if (!isBack || !event.userInitiated || !event.cancelable) return;
    event.preventDefault();
    onBack();
  });
  useEffect(() => {
    if (!active || typeof navigation === 'undefined') return;
    const listener = (event: NavigateEvent) => hold(event);
    navigation.addEventListener('navigate', listener);
    return () => navigation.removeEventListener('navigate', listener);
  }, [active]);
}
