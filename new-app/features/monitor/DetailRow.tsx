import type { ReactNode } from 'react';
import { View } from 'react-native';

import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Pressable } from '~/core/ui/Pressable';
import { Text } from '~/core/ui/Text';

interface DetailRowProps {
  label: ReactNode;
  value: ReactNode;
  onPress?: () => void;
}

/** With an arrow where it leads somewhere. */
export function DetailRow({ label, value, onPress }: DetailRowProps) {
  const Row = onPress ? Pressable : View;
  return (
    <Row {...(onPress && { onPress })} className="mx-4 h-15 flex-row items-center gap-2 border-b border-black/6">
      <Text className="text-[15px] text-black/85">{label}</Text>
      <Text className="flex-1 text-right text-[15px] text-black/65">{value}</Text>
      {onPress && <LegacyIonicons name="ios-arrow-forward" size={16} color="#BFBFBF" />}
    </Row>
  );
}
