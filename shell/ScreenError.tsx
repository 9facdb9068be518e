import { useQueryErrorResetBoundary } from '@tanstack/react-query';
import type { ErrorBoundaryProps } from 'expo-router';

import { DefaultFallback } from '~/core/ui/Boundary';

/** Stands in for a screen that could not be loaded or drawn, so that the rest of the app goes on. */
export function ScreenError({ error, retry }: ErrorBoundaryProps) {
  const { reset } = useQueryErrorResetBoundary();
  const again = () => {
    reset();
    void retry();
  };
  return <DefaultFallback type="error" error={error} reset={again} />;
}
