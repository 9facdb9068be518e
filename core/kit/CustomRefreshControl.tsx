import { useEffect, useImperativeHandle, useState, type Ref } from 'react';

import { RefreshControl, type RefreshControlProps } from '~/core/device/RefreshControl';

import { useTheme } from './ThemeProvider';

export interface CustomRefreshControlProps extends Omit<RefreshControlProps, 'refreshing' | 'ref'> {
  /** Shown as it is when given; else the spinner goes from the pull until `loading` turns false. */
  refreshing?: boolean;
  loading?: boolean;
  ref?: Ref<{ stop: () => void }>;
}

/** Pull-to-refresh in the brand colour. */
export function CustomRefreshControl({ refreshing, loading, onRefresh, ref, ...props }: CustomRefreshControlProps) {
  const { brand_primary: color } = useTheme();
  const [pulled, setPulled] = useState(false);
  const [lastLoading, setLastLoading] = useState(loading);
  if (lastLoading !== loading) {
    setLastLoading(loading);
    if (!loading) setPulled(false);
  }
  // A load can be over before it was seen to run.
  useEffect(() => {
    if (!pulled || loading !== false) return;
    const timer = setTimeout(() => setPulled(false), 500);
    return () => clearTimeout(timer);
  }, [pulled, loading]);
  useImperativeHandle(ref, () => ({ stop: () => setPulled(false) }), []);

  const pull = () => {
    setPulled(true);
    onRefresh?.();
  };
  return <RefreshControl colors={[color]} tintColor={color} refreshing={refreshing ?? pulled} onRefresh={onRefresh && pull} {...props} />;
}
