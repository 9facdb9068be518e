import { View } from 'react-native';

import { periodText } from '~/core/period/period';
import { Stepper } from '~/core/period/Stepper';
import { usePeriod, type PeriodChoice } from '~/core/period/usePeriod';
import { cn } from '~/core/ui/cn';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

import type { PeriodQuery } from './endpoints';

/** The period that a block is about, and the same as the services are asked for it. */
export function usePeriodQuery(id?: string): [PeriodChoice, PeriodQuery] {
  const period = usePeriod();
  return [period, { id, type: period.kind, time: periodText(period) }];
}

const names = { day: '日', month: '月', year: '年' };

const TabList = ({ period: { kind: chosen, kinds, change } }: { period: PeriodChoice }) => (
  <View role="radiogroup" className="flex-row rounded-[20px] bg-[#F0F2F4] p-0.75">
    {kinds.map(kind => (
      <Pressable
        key={kind}
        role="radio"
        aria-checked={kind === chosen}
        onPress={() => change({ kind })}
        className={cn('h-8 flex-1 items-center justify-center rounded-[20px]', kind === chosen && 'bg-white')}
      >
        <Text className={cn('text-sm', kind === chosen ? 'font-medium text-black/85' : 'text-black/45')}>{names[kind]}</Text>
      </Pressable>
    ))}
  </View>
);

const centred = { alignSelf: 'center', marginTop: 4 } as const;

export const PeriodSwitch = ({ period }: { period: PeriodChoice }) => (
  <>
    <TabList period={period} />
    <Stepper unit={period.kind} value={period.start} onValueChange={start => period.change({ start })} style={centred} />
  </>
);
