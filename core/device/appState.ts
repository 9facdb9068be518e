import { useEffect, useEffectEvent } from 'react';
import { AppState, type AppStateStatus } from 'react-native';

export type AppActivity = 'active' | 'background';

const activityOf = (state: AppStateStatus): AppActivity => (state === 'active' ? 'active' : 'background');

/** Reports each time the app comes to the front or leaves it; the returned function ends that. */
export function onAppState(listener: (activity: AppActivity) => void) {
  let last = activityOf(AppState.currentState);
  const subscription = AppState.addEventListener('change', state => {
    const now = activityOf(state);
    if (now === last) return;
    last = now;
    listener(now);
  });
  return () => subscription.remove();
}

export function useAppState(listener: (activity: AppActivity) => void) {
  const report = useEffectEvent(listener);
  useEffect(() => onAppState(activity => report(activity)), []);
}
