import type { ReactNode } from 'react';
import { View } from 'react-native';

import { SectionTitle } from '~/core/ui/SectionTitle';
import { Text } from '~/core/ui/Text';

export const ChartCard = ({ title, subtitle, children }: { title: string; subtitle?: string; children: ReactNode }) => (
  <View className="gap-2 rounded-lg bg-background p-3">
    <SectionTitle size="sm">{title}</SectionTitle>
    {subtitle && <Text className="text-xs text-muted-foreground">{subtitle}</Text>}
    {children}
  </View>
);

export const HistoryHeading = () => <Text className="text-lg font-semibold">历史对比</Text>;
