import { useRef } from 'react';

import { goBack, useNavigation, useResumeEffect } from './navigation';

/** Closes this very screen, once. Going back would close a picker that has been opened meanwhile, so then it waits for the user's return. */
export function useClose(leave: () => void = goBack) {
  const { isFocused } = useNavigation();
  const isClosing = useRef(false);
  useResumeEffect(() => {
    if (!isClosing.current) return undefined;
    // A browser must have noted the return before, or its own history loses a step.
    const timer = setTimeout(leave);
    return () => clearTimeout(timer);
  });
  return () => {
    if (!isClosing.current && isFocused()) leave();
    isClosing.current = true;
  };
}
