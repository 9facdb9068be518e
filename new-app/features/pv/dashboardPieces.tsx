/*
 * Provides the building blocks from which the solar dashboards are put together. The frame wraps
 * its children in a refresh provider and passes the provider's control on to the scroll view, so a
 * pull reaches the requests made inside. Within it come white cards, headings and rows of items,
 * each item a value over its name. The pieces hold no data of their own; they draw what they are
 * given, and an item becomes pressable only when it gets a handler.
 */
import type { ReactNode } from 'react';
import { Image, View, type ImageSourcePropType } from 'react-native';

import { ScrollView } from '~/core/chart/ScrollView';
import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { RefreshProvider } from '~/core/query/RefreshProvider';
import { cn } from '~/core/ui/cn';
import { formatNumber } from '~/core/ui/formatNumber';
import { Pressable } from '~/core/ui/Pressable';
import { styledView } from '~/core/ui/styled';
import { Text } from '~/core/ui/Text';

const spacing = { padding: 12, gap: 12 };

/**
 * With `endsAtFirstFailure` the spinner goes as soon as one request fails, even if a slower one is
 * still running. With `onResume` a return to the screen asks again, without the spinner.
 */
export const DashboardFrame = ({ children }: { children: ReactNode }) => (
  <RefreshProvider endsAtFirstFailure onResume>
    {control => (
      <ScrollView refreshControl={<CustomRefreshControl {...control} />} contentContainerStyle={spacing}>
        {children}
      </ScrollView>
    )}
  </RefreshProvider>
);

export const Block = ({ title, children }: { title?: string; children: ReactNode }) => (
  <View className="rounded-xl bg-white px-3 py-4">
    {title && (
      <Text role="heading" className="mb-3 text-lg font-semibold text-black/85">
        {title}
      </Text>
    )}
    {children}
  </View>
);

export const TitleHead = ({ title, extra }: { title: string; extra?: string }) => (
  <View className="mt-6 flex-row items-center gap-2">
    <View className="h-3.5 w-0.75 rounded-full bg-brand" />
    <Text className="text-[15px] font-medium text-black/85">
      {title}
      {extra && <Text className="text-xs font-normal text-black/45">{`  ${extra}`}</Text>}
    </Text>
  </View>
);

/**
 * Aligned at the bottom, so that the names stay on one line when the parts above them differ in
 * height.
 */
export const ContentContainer = styledView('mt-3 flex-row items-end');

interface ContentItemProps {
  /** A number is grouped and rounded; a text stands as it is. */
  value?: number | string | null;
  /**
   * Also the `testID` of the cell, by which the tests find it: a new wording here means a change
   * there.
   */
  name: string;
  unit?: string;
  /** After the value, or after the name. */
  unitPosition?: 'up' | 'down';
  /** The colour of a dot before the name. */
  tag?: string;
  icon?: ImageSourcePropType;
  /**
   * Changes the look alone: "op" makes the value smaller, "link" colours value and name and
   * underlines the value. Neither makes the item pressable.
   */
  variant?: 'op' | 'link';
  onPress?: () => void;
}

const iconSize = { width: 14, height: 14 };

export function ContentItem({ value, name, unit, unitPosition = 'up', tag, icon, variant, onPress }: ContentItemProps) {
  // Undefined, null and an empty text show nothing and take a unit in the "up" position with them,
  // while a unit beside the name stays. The minimum height below holds the place, so the row does
  // not jump when the value arrives.
  const shown = typeof value === 'number' ? formatNumber(value) : value;
  // A plain `View` without a handler, so that an item with nothing to open does not react to
  // touch.
  const Cell = onPress ? Pressable : View;
  return (
    <Cell {...(onPress && { onPress })} testID={name} className="flex-1 items-center gap-1">
      <Text
        className={cn(
          'min-h-7 text-xl font-semibold text-black/85',
          variant === 'op' && 'text-lg',
          variant === 'link' && 'text-brand underline',
        )}
      >
        {shown}
        {unit && unitPosition === 'up' && shown ? <Text className="text-xs font-normal text-black/45">{` ${unit}`}</Text> : null}
      </Text>
      <View className="flex-row items-center gap-1">
        {tag && <View className="size-2 rounded-full" style={{ backgroundColor: tag }} />}
        {icon && <Image source={icon} style={iconSize} />}
        <Text className={cn('text-xs', variant === 'link' ? 'text-brand' : 'text-black/45')}>
          {unit && unitPosition === 'down' ? `${name} ${unit}` : name}
        </Text>
      </View>
    </Cell>
  );
}
