import { useEffect, useImperativeHandle, useState, type Ref } from 'react';

import { useIsInFront } from '~/core/device/back';
import { RefreshControl, type RefreshControlProps } from '~/core/device/RefreshControl';
import { useChangeEffect } from '~/core/tools/reactHooks';

import { notifyError } from './errorNotice';
import { useTheme } from './ThemeProvider';

export interface CustomRefreshControlProps extends Omit<RefreshControlProps, 'refreshing' | 'ref'> {
  /** Shown as it is when given; else the spinner goes from the pull until `loading` turns false. */
  refreshing?: boolean;
  loading?: boolean;
  /** Why the last load has failed. Whoever has pulled is told, unless the screen has told him by then. */
  error?: unknown;
  ref?: Ref<{ stop: () => void }>;
}

/** Pull-to-refresh in the brand colour. */
export function CustomRefreshControl({ refreshing, loading, error, onRefresh, ref, ...props }: CustomRefreshControlProps) {
  const { brand_primary: color } = useTheme();
  const isLoading = refreshing ?? loading;
  const [pulled, setPulled] = useState(false);
  const [wasLoading, setWasLoading] = useState(isLoading);
  if (wasLoading !== isLoading) {
    setWasLoading(isLoading);
    if (!isLoading) setPulled(false);
  }
  // A load can be over before it was seen to run.
  useEffect(() => {
    if (!pulled || isLoading !== false) return;
    const timer = setTimeout(() => setPulled(false), 500);
    return () => clearTimeout(timer);
  }, [pulled, isLoading]);
  useImperativeHandle(ref, () => ({ stop: () => setPulled(false) }), []);

  const isInFront = useIsInFront();
  useChangeEffect(() => {
    if (pulled || !error || !isInFront()) return;
    // What stands around it may still be about to tell, in words of its own.
    void Promise.resolve().then(() => notifyError(error, { otherwise: '刷新失败' }));
  }, [pulled]);

  const pull = () => {
    setPulled(true);
    onRefresh?.();
  };
  return <RefreshControl colors={[color]} tintColor={color} refreshing={refreshing ?? pulled} onRefresh={onRefresh && pull} {...props} />;
}
