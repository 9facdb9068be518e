import { useDeferredValue, type ReactNode } from 'react';
import { View } from 'react-native';

import { BoundaryWithQueryErrorReset, DefaultFallback } from '~/core/ui/Boundary';
import { cn } from '~/core/ui/cn';

import type { SettleIncomeType } from '../kinds';
import { PeriodSelect, type PeriodProps } from './PeriodSelect';

interface Picked {
  date: Date;
  orgNo?: string;
}

interface LastingContentProps extends Picked, PeriodProps {
  /** It loads nothing, but another one tries again what has failed. */
  type?: SettleIncomeType;
  children: (shown: Picked) => ReactNode;
  className?: string;
  /** Of the wait and the failure. */
  fallbackClassName?: string;
}

/** A spinner would take the content's place together with the sheet in which one picks, and that would freeze over an empty page. */
function Lasting({ children, className, ...picked }: Pick<LastingContentProps, 'children' | 'className' | keyof Picked>) {
  const shown = { date: useDeferredValue(picked.date), orgNo: useDeferredValue(picked.orgNo) };
  const isBehind = shown.date !== picked.date || shown.orgNo !== picked.orgNo;
  return (
    <View aria-busy={isBehind} className={cn('gap-3', isBehind && 'opacity-60', className)}>
      {children(shown)}
    </View>
  );
}

/**
 * What a picked month or station loads, which suspends. After its first load the former content stays, paler, until the new one is there.
 * The content holds the month's picker; where there is none, one stands above the wait or the failure, and leads to another month.
 */
export function LastingContent({ type, onDateChange, fallbackClassName, ...content }: LastingContentProps) {
  const { date, orgNo } = content;
  return (
    <BoundaryWithQueryErrorReset
      resetOn={[date, orgNo, type]}
      fallback={state => (
        <View className={cn('grow gap-3', fallbackClassName)}>
          <PeriodSelect size="lg" date={date} onDateChange={onDateChange} />
          <DefaultFallback {...state} />
        </View>
      )}
    >
      <Lasting {...content} />
    </BoundaryWithQueryErrorReset>
  );
}
