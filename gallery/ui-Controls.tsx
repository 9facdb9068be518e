import { Stack } from 'expo-router';
import { useState, type ReactNode } from 'react';
import { ScrollView, View } from 'react-native';

import { Button } from '~/core/ui/Button';
import { Card, CardContent, CardDescription, CardFooter, CardHeader, CardTitle } from '~/core/ui/Card';
import { Checkbox } from '~/core/ui/Checkbox';
import { HeaderButton } from '~/core/ui/HeaderButton';
import * as icons from '~/core/ui/icons';
import { Input } from '~/core/ui/Input';
import { SectionTitle } from '~/core/ui/SectionTitle';
import { Skeleton } from '~/core/ui/Skeleton';
import { Spinner } from '~/core/ui/Spinner';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text, TextGroup } from '~/core/ui/Text';

const variants = ['default', 'secondary', 'destructive', 'outline', 'ghost', 'link'] as const;
const long = '东湖产业园二期三号配电房十千伏进线开关柜温度传感器通讯中断告警处理记录';

function Section({ title, children }: { title: string; children: ReactNode }) {
  return (
    <View className="gap-3 border-b border-border p-4">
      <SectionTitle size="sm">{title}</SectionTitle>
      {children}
    </View>
  );
}

export default function Controls() {
  const [agree, setAgree] = useState(false);
  const [pressed, setPressed] = useState(0);
  return (
    <ScrollView className="bg-background">
      <Stack.Screen
        options={{
          title: `按了 ${pressed} 次`,
          headerStyle: { backgroundColor: '#027bde' },
          headerTintColor: '#fff',
          headerRight: () => (
            <View className="flex-row">
              <HeaderButton onPress={() => setPressed(n => n + 1)}>筛选</HeaderButton>
              <HeaderButton disabled onPress={() => setPressed(n => n + 1)}>
                编辑
              </HeaderButton>
              <HeaderButton pending onPress={() => setPressed(n => n + 1)}>
                新增
              </HeaderButton>
            </View>
          ),
        }}
      />
      <Section title="按钮">
        {variants.map(variant => (
          <View key={variant} className="flex-row flex-wrap gap-2">
            <Button variant={variant}>确认发送</Button>
            <Button variant={variant} size="sm" pending disabled>
              保存中...
            </Button>
            <Button variant={variant} size="icon" aria-label="查找">
              <SvgIcon as={icons.SearchIcon} />
            </Button>
          </View>
        ))}
        <Button>{long}</Button>
      </Section>
      <Section title="输入">
        <Input placeholder="请输入电表编号" />
        <Input defaultValue="可以清空的文字" clearButtonMode="always" />
        <Input value="只读的值" readOnly />
        <Input value="停用" disabled />
        <Input placeholder="密码" secureTextEntry />
        <Input multiline numberOfLines={3} defaultValue={long + long} />
      </Section>
      <Section title="勾选">
        <View className="flex-row items-center gap-4">
          <Checkbox checked={agree} onCheckedChange={setAgree} aria-label="同意" />
          <Checkbox checked={agree} className="border-destructive" aria-label="必选" />
          <Checkbox checked disabled aria-label="停用" />
          <Text onPress={() => setAgree(!agree)}>
            同意<Text className="text-primary">《隐私政策指引》</Text>
          </Text>
        </View>
      </Section>
      <Section title="图标">
        <View className="flex-row flex-wrap gap-3">
          {Object.entries(icons).map(([name, icon]) => (
            <SvgIcon key={name} as={icon} />
          ))}
          <TextGroup className="text-destructive">
            <SvgIcon as={icons.ClockIcon} className="size-4" />
            <Text>随文字变红</Text>
          </TextGroup>
          <Spinner />
          <Spinner variant="activity" />
          <View className="bg-foreground">
            <Spinner color="white" className="size-7" />
          </View>
        </View>
      </Section>
      <Section title="标题">
        <SectionTitle>区块标题</SectionTitle>
        <SectionTitle size="sm">区块标题</SectionTitle>
        <SectionTitle size="xs">区块标题</SectionTitle>
      </Section>
      <Section title="卡片">
        <Card>
          <CardHeader>
            <CardTitle>本月用电</CardTitle>
            <CardDescription>{long}</CardDescription>
          </CardHeader>
          <CardContent>
            <Text>1,203.4 kWh</Text>
          </CardContent>
          <CardFooter>
            <Button size="sm">详情</Button>
          </CardFooter>
        </Card>
        <View className="flex-row gap-2">
          <Skeleton className="h-16 flex-1" />
          <Skeleton className="h-16 flex-1" />
          <Skeleton className="h-16 flex-1" />
        </View>
      </Section>
    </ScrollView>
  );
}
