import { clamp } from 'es-toolkit';
import { useMemo, useState } from 'react';
import { View } from 'react-native';

import { ECharts } from '~/core/chart/ECharts';
import { SemiCircleGaugeChart } from '~/core/chart/SemiCircleGaugeChart';
import { cn } from '~/core/ui/cn';
import { ChevronDown, ChevronUp } from '~/core/ui/icons';
import { Pressable } from '~/core/ui/Pressable';
import { SvgIcon, type IconComponent } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';

import { FeeChart } from '../FeeChart';
import type { BasicElectricityNeedData } from './endpoints';
import { capacityDemandOption, DISCOUNT_THRESHOLD, timeDistributionOption } from './options';

const Caption = ({ top, text }: { top: number; text: string }) => (
  <View pointerEvents="none" className="absolute right-2" style={{ top }}>
    <Text className="text-[10px] leading-3 text-muted-foreground">{text.split('').join('\n')}</Text>
  </View>
);

export function CapacityDemandChart({ data }: { data: BasicElectricityNeedData }) {
  const option = useMemo(() => capacityDemandOption(data), [data]);
  return (
    <ECharts option={option} theme="auto" className="h-52">
      <Caption top={36} text="选容量合理" />
      <Caption top={112} text="选需量合理" />
    </ECharts>
  );
}

const PageButton = ({ label, icon, onPress }: { label: string; icon: IconComponent; onPress?: () => void }) => (
  <Pressable
    role="button"
    aria-label={label}
    disabled={!onPress}
    onPress={onPress}
    hitSlop={10}
    className="size-6 items-center justify-center rounded-full bg-muted"
  >
    <SvgIcon as={icon} className={cn('size-4', !onPress && 'text-muted-foreground/40')} />
  </Pressable>
);

/** So many lines of the legend fit beside the ring. */
const PAGE_SIZE = 6;

export function TimeDistributionChart({ data }: { data: BasicElectricityNeedData }) {
  const shares = data.maxneedtime?.yaxis;
  const [turnedTo, turnTo] = useState(0);
  const pages = Math.ceil((shares?.length ?? 0) / PAGE_SIZE);
  const page = Math.min(turnedTo, pages - 1);
  const shown = useMemo(
    () => ({ shares: shares ?? [], listed: shares?.slice(page * PAGE_SIZE, (page + 1) * PAGE_SIZE) ?? [] }),
    [shares, page],
  );
  return (
    <View className="flex-row">
      <View className="flex-1">
        <FeeChart data={shown} draw={timeDistributionOption} height={176} />
      </View>
      {pages > 0 && (
        <View className="w-7 items-center justify-between py-3">
          <PageButton label="上一页" icon={ChevronUp} onPress={page > 0 ? () => turnTo(page - 1) : undefined} />
          <Text className="text-xs text-muted-foreground">{`${page + 1}/${pages}`}</Text>
          <PageButton label="下一页" icon={ChevronDown} onPress={page < pages - 1 ? () => turnTo(page + 1) : undefined} />
        </View>
      )}
    </View>
  );
}

/** Full at the threshold of the discount. */
export const PerKvaeChart = ({ value }: { value?: number | null }) => (
  <SemiCircleGaugeChart
    percentage={100 * clamp((value ?? 0) / DISCOUNT_THRESHOLD, 0, 1)}
    showBackground={false}
    className="size-40 self-center"
  >
    <Text className="text-lg font-medium">
      {value ?? '--'}
      <Text className="text-xs"> kW·h</Text>
    </Text>
    <Text className="absolute bottom-0 text-sm">单位容量用电量</Text>
  </SemiCircleGaugeChart>
);
