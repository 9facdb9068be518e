import { memo, useCallback, useState, type ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { VirtualList } from '~/core/list/VirtualList';
import { cn } from '~/core/ui/cn';
import { InfoRow } from '~/core/ui/InfoRow';

import type { MonitorVariant } from './endpoints';
import { MeasureHistorySheet } from './MeasureHistorySheet';

export interface MeasureRow {
  /** The measure tag. */
  key: string;
  name?: string | null;
  value?: string;
  unit?: string | null;
}

interface RowProps extends Omit<MeasureRow, 'key'> {
  tag: string;
  isFirst: boolean;
  isLast: boolean;
  isSelected: boolean;
  onSelect: (measure: MeasureRow) => void;
}

/** Takes texts, not the record, so that a poll draws only the rows whose value has moved. */
const Row = memo(function Row({ tag, name, value = '-', unit, isFirst, isLast, isSelected, onSelect }: RowProps) {
  return (
    <View className={cn('mx-3 overflow-hidden bg-card', isFirst && 'rounded-t-xl', isLast && 'rounded-b-xl')}>
      <InfoRow
        label={name ?? tag}
        value={unit ? `${value} ${unit}` : value}
        isLast={isLast}
        isSelected={isSelected}
        onPress={() => onSelect({ key: tag, name })}
      />
    </View>
  );
});

interface LiveMeasuresProps {
  deviceId: number | string;
  rows: readonly MeasureRow[];
  variant?: MonitorVariant;
  /** Its history opens once, as soon as there is such a row. */
  firstTag?: string;
  /** Above the rows. */
  children: ReactNode;
}

/** A device's current values, each of which opens its history. */
export function LiveMeasures({ deviceId, rows, variant, firstTag, children }: LiveMeasuresProps) {
  const { bottom } = useSafeAreaInsets();
  // It outlasts the closing, so that the sheet slides away with its curve.
  const [measure, setMeasure] = useState<MeasureRow>();
  const [isOpen, setIsOpen] = useState(false);
  const select = useCallback((row: MeasureRow) => {
    setMeasure(row);
    setIsOpen(true);
  }, []);

  const [awaitedTag, setAwaitedTag] = useState(firstTag);
  const awaited = rows.find(({ key }) => key === awaitedTag);
  if (awaited) {
    setAwaitedTag(undefined);
    select(awaited);
  }

  return (
    <View className="flex-1 bg-muted">
      <VirtualList
        data={rows}
        renderItem={({ item: { key, ...row }, index }) => (
          <Row
            {...row}
            tag={key}
            isFirst={index === 0}
            isLast={index === rows.length - 1}
            isSelected={isOpen && key === measure?.key}
            onSelect={select}
          />
        )}
        ListHeaderComponent={<View className="gap-3 p-3">{children}</View>}
        ListFooterComponent={<View style={{ height: bottom + 12 }} />}
      />
      <MeasureHistorySheet
        open={isOpen}
        onOpenChange={setIsOpen}
        variant={variant}
        deviceId={deviceId}
        measureTag={measure?.key}
        measureName={(rows.find(({ key }) => key === measure?.key) ?? measure)?.name}
      />
    </View>
  );
}
