/*
 * Builds the dashboard's cards on one common frame, which becomes a link when it has a route. A
 * figure carries its data, health and route together: the health picks the colour and, on a count
 * card, the text as well. RateCard is a GaugeCard around a Gauge, and both of these are also used
 * directly for single power factors.
 */
import { router } from 'expo-router';
import type { ComponentType, ReactNode } from 'react';
import { View } from 'react-native';

import { SemiCircleGaugeChart } from '~/core/chart/SemiCircleGaugeChart';
import { cn } from '~/core/ui/cn';
import { ChevronRight } from '~/core/ui/icons';
import { Pressable } from '~/core/ui/Pressable';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';
import type { VectorPictureProps } from '~/new-app/main/vectorPicture';

import { colorOf } from './health';
import type { Figure } from './useFigures';

interface CardProps {
  title: string;
  route?: string;
  className?: string;
  children: ReactNode;
}

/**
 * The title doubles as the testID, so tests find a card by its words, and a changed title changes
 * them too.
 */
function Card({ title, route, className, children }: CardProps) {
  const look = cn('rounded-xl bg-card p-3', className);
  return route ? (
    <Pressable role="link" testID={title} className={cn(look, 'active:opacity-80')} onPress={() => router.navigate(route)}>
      {children}
    </Pressable>
  ) : (
    <View testID={title} className={look}>
      {children}
    </View>
  );
}

interface CountCardProps extends Pick<CardProps, 'title' | 'children'> {
  /**
   * The data is unknown because it is never read here; the caller words the count in the children.
   */
  figure: Figure<unknown>;
  Picture: ComponentType<VectorPictureProps>;
  /** Stands in place of the children when there is nothing to count. */
  noneText: string;
}

/**
 * The text is looked up by health, so the children stand only for an abnormal figure, although the
 * caller may build them for any state.
 */
export function CountCard({ title, figure: { health, route }, Picture, noneText, children }: CountCardProps) {
  // The backdrop appends 14 to this colour as its alpha, 20 of 255 or about 8 percent. That works
  // only while colorOf returns six hex digits.
  const color = colorOf(health);
  return (
    <Card title={title} route={route} className="flex-row items-center gap-3">
      <View className="size-12 items-center justify-center rounded-xl" style={{ backgroundColor: `${color}14` }}>
        <Picture size={28} color={color} />
      </View>
      <View className="min-w-0 flex-1 gap-0.5">
        <Text className="font-medium">{title}</Text>
        <Text className={cn('text-xs', health !== 'abnormal' && 'text-muted-foreground')}>
          {{ abnormal: children, normal: noneText, pending: '-', failed: '加载失败' }[health]}
        </Text>
      </View>
      <SvgIcon as={ChevronRight} className="size-4 text-placeholder" />
    </Card>
  );
}

/** Half of the page, less half of the gap between two cards. */
export const HalfWidth = ({ children }: { children: ReactNode }) => <View className="w-1/2 pr-1.5">{children}</View>;

/**
 * The title stays among the rest props, since both the frame and the heading need it.
 */
export const GaugeCard = ({ color, children, ...card }: CardProps & { color: string }) => (
  <Card {...card}>
    <View className="mb-3 flex-row items-center gap-2">
      <View className="h-3.5 w-1 rounded-full" style={{ backgroundColor: color }} />
      <Text className="font-medium">{card.title}</Text>
    </View>
    {children}
  </Card>
);

/**
 * The text comes apart from the percentage because callers word it differently: a rate of 80 reads
 * "80%", a power factor of 0.95 fills 95 but reads as a fraction.
 */
export const Gauge = ({ percentage, color, text, caption }: { percentage: number; color: string; text: string; caption: string }) => (
  <SemiCircleGaugeChart percentage={percentage} color={color} className="w-32 max-w-full self-center">
    <Text className="text-xl font-semibold" style={{ color }}>
      {text}
    </Text>
    <Text className="text-xs text-muted-foreground">{caption}</Text>
  </SemiCircleGaugeChart>
);

interface RateCardProps extends Pick<CardProps, 'title' | 'className'> {
  /**
   * Null means an answer without a rate, while undefined data means that there is no answer yet.
   */
  figure: Figure<number | null>;
  caption: string;
}

/**
 * Null and undefined both read "-" over an empty gauge, but a rate of 0 is a real one and reads
 * "0%".
 */
export function RateCard({ figure: { data: rate, health, route }, caption, ...card }: RateCardProps) {
  const color = colorOf(health);
  return (
    <GaugeCard {...card} route={route} color={color}>
      <Gauge percentage={rate ?? 0} color={color} text={rate == null ? '-' : `${rate}%`} caption={caption} />
    </GaugeCard>
  );
}
