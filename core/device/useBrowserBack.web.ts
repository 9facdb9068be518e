import { useEffect, useEffectEvent } from 'react';

/**
 * Gives the browser's own back button to `onBack`, until the returned function is called; true keeps the page. The router
 * follows that button without asking any screen. A browser lets a page hold it once for each time that it was touched, and an old one never.
 */
export function onBrowserBack(onBack: () => boolean) {
  if (typeof navigation === 'undefined') return () => {};
  const hear = (event: NavigateEvent) => {
    const isBack = event.navigationType === 'traverse' && event.destination.index < (navigation.currentEntry?.index ?? 0);
    if (isBack && event.userInitiated && event.cancelable && !event.defaultPrevented && onBack()) event.preventDefault();
  };
  navigation.addEventListener('navigate', hear);
  return () => navigation.removeEventListener('navigate', hear);
}

/** The same for a component, while `active`. */
export function useBrowserBack(active: boolean, onBack: () => void) {
  const hold = useEffectEvent(() => {
    onBack();
    return true;
  });
  useEffect(() => (active ? onBrowserBack(() => hold()) : undefined), [active]);
}
