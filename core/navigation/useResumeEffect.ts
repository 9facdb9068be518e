import { useFocusEffect } from 'expo-router';
import { useCallback, useRef } from 'react';

/**
 * Runs the callback each time the screen gains focus again, and what it returns when the focus goes.
 * A callback that changes runs at once on a screen that has been left before.
 */
export function useResumeEffect(callback: () => void | (() => void)) {
  const shown = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (shown.current) return callback();
      shown.current = true;
    }, [callback]),
  );
}
