/*
 * Shows segment pickers for a single choice, a choice that can be taken back, several choices and
 * a disabled state. State is held here and passed down, and the text above the first three prints
 * the current value. The disabled picker reads the same `one` as the first, so it follows that
 * choice.
 */
import { useState } from 'react';
import { ScrollView, Text } from 'react-native';

import { SegmentPicker } from '~/core/kit/SegmentPicker';

const works = ['巡视', '抢修', '消缺', '值班', '现场施工', '设备验收', '用户走访', '其他'];
/**
 * Built once and shared by three of the pickers.
 */
const items = works.map(value => <SegmentPicker.Item key={value} value={value} />);

export default function Segments() {
  const [one, setOne] = useState<string | undefined>('巡视');
  const [several, setSeveral] = useState<string[] | undefined>(['抢修', '值班']);
  // Starts undefined, so none of 1, 2, 4 and 8 is chosen at first.
  const [hours, setHours] = useState<number>();
  return (
    <ScrollView style={{ backgroundColor: 'white' }} contentContainerStyle={{ padding: 16, gap: 16 }}>
      <Text>单选：{one}</Text>
      <SegmentPicker value={one} onValueChange={setOne}>
        {items}
      </SegmentPicker>
      <Text>可取消：{hours}</Text>
      <SegmentPicker value={hours} onValueChange={setHours} canCancel>
        {[1, 2, 4, 8].map(value => (
          <SegmentPicker.Item key={value} value={value} label={value === 8 ? '全天' : undefined} />
        ))}
      </SegmentPicker>
      <Text>多选：{several?.join('、')}</Text>
      <SegmentPicker multi value={several} onValueChange={setSeveral}>
        {items}
      </SegmentPicker>
      <Text>停用</Text>
      <SegmentPicker enabled={false} value={one}>
        {items}
      </SegmentPicker>
    </ScrollView>
  );
}
