import { useState } from 'react';
import { ScrollView, View } from 'react-native';

import { Button } from '~/core/ui/Button';
import { Dialog, DialogContent, DialogTitle, DialogTrigger } from '~/core/ui/Dialog';
import { Select, SelectContent, SelectGroup, SelectItem, SelectLabel, SelectTrigger, SelectValue } from '~/core/ui/Select';
import { Text } from '~/core/ui/Text';

const parks = Array.from({ length: 40 }, (_, at) => ({ id: `p${at}`, name: `东湖产业园 ${at + 1} 期` }));

const Parks = ({ isPending, disabled }: { isPending?: boolean; disabled?: boolean }) => (
  <Select disabled={disabled}>
    <SelectTrigger isPending={isPending}>
      <SelectValue placeholder="选择园区" />
    </SelectTrigger>
    <SelectContent>
      {parks.map(({ id, name }) => (
        <SelectItem key={id} value={id}>
          {name}
        </SelectItem>
      ))}
    </SelectContent>
  </Select>
);

export default function Selects() {
  const [kind, setKind] = useState('water');
  return (
    <ScrollView className="bg-background" contentContainerClassName="gap-3 p-4">
      <Parks />
      <Parks isPending />
      <Parks disabled />
      <View className="flex-row gap-3">
        <Select value={kind} onValueChange={setKind}>
          <SelectTrigger className="flex-1">
            <SelectValue placeholder="能源" />
          </SelectTrigger>
          <SelectContent>
            <SelectGroup>
              <SelectLabel>能源类型</SelectLabel>
              <SelectItem value="power">电</SelectItem>
              <SelectItem value="water">水</SelectItem>
              <SelectItem value="gas" disabled>
                燃气
              </SelectItem>
              <SelectItem value="long">名称很长的一种能源类型名称很长的一种能源类型名称很长的一种能源类型</SelectItem>
            </SelectGroup>
          </SelectContent>
        </Select>
        <Button variant="outline" onPress={() => setKind('')}>
          清除
        </Button>
      </View>
      <Dialog>
        <DialogTrigger asChild>
          <Button variant="outline">对话框里的选择</Button>
        </DialogTrigger>
        <DialogContent>
          <DialogTitle>筛选</DialogTitle>
          <Parks />
        </DialogContent>
      </Dialog>
      <Text className="h-80 text-muted-foreground">靠近屏幕底部时列表向上打开：</Text>
      <Parks />
    </ScrollView>
  );
}
