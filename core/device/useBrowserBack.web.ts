import { useEffect, useEffectEvent } from 'react';

interface Waiting {
  onBack: () => boolean;
  onLeft?: () => void;
}

/** Whoever waits for the browser's own back button, the newest last. */
const waiting = new Set<Waiting>();

function hear(event: NavigateEvent) {
  const isBack = event.navigationType === 'traverse' && event.destination.index < (navigation.currentEntry?.index ?? 0);
  if (!isBack || !event.userInitiated || event.defaultPrevented) return;
  if (!event.cancelable) waiting.forEach(({ onLeft }) => onLeft?.());
  else if ([...waiting].findLast(({ onBack }) => onBack())) event.preventDefault();
}

/**
 * Gives the browser's own back button to `onBack`, until the returned function is called; true keeps the page. The router
 * follows that button without asking any screen. A browser lets a page hold it once for each time that it was touched, and an old
 * one never: `onLeft` hears of a press that could not be held.
 */
export function onBrowserBack(onBack: () => boolean, onLeft?: () => void) {
  if (typeof navigation === 'undefined') return () => {};
  // Again and again the same listener, which counts once.
  navigation.addEventListener('navigate', hear);
  const own = { onBack, onLeft };
  waiting.add(own);
  return () => void waiting.delete(own);
}

/** The same for a component, while `active`. */
export function useBrowserBack(active: boolean, onBack: () => void) {
  const hold = useEffectEvent(() => {
    onBack();
    return true;
  });
  useEffect(() => (active ? onBrowserBack(() => hold()) : undefined), [active]);
}

/** Does what that button does, if it leads to another page of the app. */
export function pressBrowserBack() {
  const leadsBack = typeof navigation !== 'undefined' && navigation.canGoBack;
  if (leadsBack) history.back();
  return leadsBack;
}
