import { useEffect, useEffectEvent } from 'react';

interface Waiting {
  /** What a press does in place of leaving the page. */
  onBack: () => unknown;
  /** Whether this press is taken, as each is unless given. */
  takes?: () => boolean;
  /** Hears of a press that could not be held. */
  onLeft?: () => unknown;
}

/** Whoever waits for the browser's own back button, the newest last. */
const waiting = new Set<Waiting>();

function hear(event: NavigateEvent) {
  const isBack = event.navigationType === 'traverse' && event.destination.index < (navigation.currentEntry?.index ?? 0);
  if (!isBack || !event.userInitiated || event.defaultPrevented) return;
  if (!event.cancelable) return waiting.forEach(({ onLeft }) => onLeft?.());
  const taker = [...waiting].findLast(({ takes }) => !takes || takes());
  if (!taker) return;
  event.preventDefault();
  // Until this is through, the browser counts its own step as taken, and one of the router's would lead two pages back.
  setTimeout(taker.onBack);
}

/**
 * Gives the browser's own back button to `onBack`, until the returned function is called. The router follows that button without
 * asking any screen. A browser lets a page hold it once for each time that it was touched, and an old one never.
 */
export function onBrowserBack(given: Waiting) {
  if (typeof navigation === 'undefined') return () => {};
  // Again and again the same listener, which counts once.
  navigation.addEventListener('navigate', hear);
  waiting.add(given);
  return () => void waiting.delete(given);
}

/** The same for a component, while `active`. */
export function useBrowserBack(active: boolean, onBack: () => void) {
  const press = useEffectEvent(onBack);
  useEffect(() => (active ? onBrowserBack({ onBack: () => press() }) : undefined), [active]);
}

/** Does what that button does, if it leads to another page of the app. */
export function pressBrowserBack() {
  const leadsBack = typeof navigation !== 'undefined' && navigation.canGoBack;
  if (leadsBack) history.back();
  return leadsBack;
}
