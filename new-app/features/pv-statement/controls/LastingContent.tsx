import { useDeferredValue, type ReactNode } from 'react';
import { View } from 'react-native';

import { cn } from '~/core/ui/cn';

interface Picked {
  date: Date;
  orgNo?: string;
}

/**
 * What a picked month or station loads. It suspends for its first load alone. After that the former content stays, paler, until the new
 * one is there: a spinner would take its place together with the sheet in which one picks, and that would freeze over an empty page.
 */
export function LastingContent({
  children,
  className,
  ...picked
}: Picked & { children: (shown: Picked) => ReactNode; className?: string }) {
  const shown = { date: useDeferredValue(picked.date), orgNo: useDeferredValue(picked.orgNo) };
  const isBehind = shown.date !== picked.date || shown.orgNo !== picked.orgNo;
  return (
    <View aria-busy={isBehind} className={cn('gap-3', isBehind && 'opacity-60', className)}>
      {children(shown)}
    </View>
  );
}
