import dayjs from 'dayjs';

import { ChevronDown } from '~/core/ui/icons';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';
import { YearMonthSelect } from '~/core/ui/YearMonthSelect';

import type { FeeContentProps } from './FeeAnalysis';

const now = () => new Date();

/** Picks the month that is analysed. */
export const MonthSelect = ({ month, onMonthChange }: Omit<FeeContentProps, 'selection'>) => (
  <YearMonthSelect
    value={month}
    onValueChange={onMonthChange}
    maximumDate={now}
    hitSlop={10}
    className="flex-row items-center gap-1 self-start"
  >
    <Text className="font-semibold">{dayjs(month).format('YYYY年MM月')}</Text>
    <SvgIcon as={ChevronDown} className="size-4" />
  </YearMonthSelect>
);
