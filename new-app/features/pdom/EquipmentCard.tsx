/*
 * Draws a device as a card: a status badge and a title above a picture with labelled facts.
 * EquipmentCard keeps the badge, the title and the press for itself and passes its other props to
 * PicturedLines, which can also stand alone. A missing or empty title or value reads "-".
 */
import type { ComponentType } from 'react';
import { PixelRatio, View } from 'react-native';

import { cn } from '~/core/ui/cn';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';
import type { VectorPictureProps } from '~/new-app/main/vectorPicture';

type Shown = string | null | undefined;

/**
 * The line limit is multiplied by the font scale and rounded up, so one line at a scale of 1.3 may
 * take two. Labels serve as React keys and must differ within one card.
 */
interface PicturedLinesProps {
  Picture: ComponentType<VectorPictureProps>;
  /** Cut to one line, unless more are given, or the phone enlarges its texts. */
  lines: readonly (readonly [label: string, value: Shown, maxLines?: number])[];
}

/** A device's picture beside a few facts. */
export function PicturedLines({ Picture, lines }: PicturedLinesProps) {
  const isTall = lines.length > 2;
  return (
    <View className="flex-row items-center gap-3">
      <View className={cn('items-center justify-center rounded-xl bg-muted', isTall ? 'size-16' : 'size-11')}>
        <Picture size={isTall ? 40 : 26} />
      </View>
      <View className="min-w-0 flex-1 gap-1.5">
        {lines.map(([label, value, maxLines = 1]) => (
          <View key={label} className="flex-row gap-2">
            <Text className="text-sm text-muted-foreground">{label}</Text>
            <Text numberOfLines={Math.ceil(maxLines * PixelRatio.getFontScale())} className="min-w-0 flex-1 text-right text-sm">
              {value || '-'}
            </Text>
          </View>
        ))}
      </View>
    </View>
  );
}

/**
 * Only isAbnormal picks the badge's colours; the status is just its text, so the caller has to
 * keep the two in agreement.
 */
interface EquipmentCardProps extends PicturedLinesProps {
  status: Shown;
  isAbnormal: boolean;
  title: Shown;
  onPress: () => void;
}

/**
 * The rest props are exactly those of PicturedLines, so a prop added there passes through here
 * unchanged.
 */
export const EquipmentCard = ({ status, isAbnormal, title, onPress, ...facts }: EquipmentCardProps) => (
  <Pressable role="link" className="gap-3 rounded-xl bg-card p-3 active:opacity-80" onPress={onPress}>
    <View className="flex-row items-center gap-2">
      <View className={cn('min-h-5 min-w-9 items-center justify-center rounded px-1.5', isAbnormal ? 'bg-red-50' : 'bg-green-50')}>
        <Text className={cn('text-xs font-medium', isAbnormal ? 'text-destructive' : 'text-green-600')}>{status}</Text>
      </View>
      <Text numberOfLines={2} className="min-w-0 flex-1 text-lg font-semibold">
        {title || '-'}
      </Text>
    </View>
    <PicturedLines {...facts} />
  </Pressable>
);
