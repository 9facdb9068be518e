import { useSyncExternalStore } from 'react';

const isTyping = () => document.activeElement?.matches('input, textarea') ?? false;

function subscribe(listener: () => void) {
  document.addEventListener('focusin', listener);
  document.addEventListener('focusout', listener);
  return () => {
    document.removeEventListener('focusin', listener);
    document.removeEventListener('focusout', listener);
  };
}

/** No browser tells whether its keyboard is up; it is, if there is one, while a text field has the focus. */
export const useKeyboardShowing = () => useSyncExternalStore(subscribe, isTyping);
