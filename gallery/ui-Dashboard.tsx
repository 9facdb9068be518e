import { ScrollView, View } from 'react-native';

import { ChartCategoryColors, ChartLineColors, DefaultLightColors } from '~/core/ui/colors';
import { DashboardCard } from '~/core/ui/DashboardCard';
import { formatNumber } from '~/core/ui/formatNumber';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Tabs, TabsContent, TabsList, TabsTrigger } from '~/core/ui/Tabs';
import { Text } from '~/core/ui/Text';

export default function Dashboard() {
  return (
    <ScrollView className="bg-muted" contentContainerClassName="gap-4 p-4">
      <SectionTitle>总览</SectionTitle>
      {(['default', 'danger', 'secondary'] as const).map(variant => (
        <DashboardCard key={variant} variant={variant} className="gap-2 rounded-lg p-4">
          <SectionTitle size="sm">本月用电</SectionTitle>
          <Text className="text-2xl font-semibold">{formatNumber(1234567.891)} kWh</Text>
          <Text className="text-sm text-muted-foreground">比上月 -12.3%，不合理月份 2 个</Text>
        </DashboardCard>
      ))}
      <Tabs defaultValue="power">
        <TabsList>
          <TabsTrigger value="power">用电</TabsTrigger>
          <TabsTrigger value="water">用水</TabsTrigger>
          <TabsTrigger value="gas" disabled>
            燃气
          </TabsTrigger>
        </TabsList>
        <TabsContent value="power">
          <Text>用电情况</Text>
        </TabsContent>
        <TabsContent value="water">
          <Text>用水情况</Text>
        </TabsContent>
      </Tabs>
      <View className="flex-row flex-wrap gap-2">
        {[...Object.values(DefaultLightColors), ...ChartLineColors, ...ChartCategoryColors].map((color, at) => (
          <View key={at} className="size-8 rounded-md border border-border" style={{ backgroundColor: color }} />
        ))}
      </View>
    </ScrollView>
  );
}
