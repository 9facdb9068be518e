/*
 * Shows date pickers inside PickDateTimeProvider: a linked range on top, then one row for each
 * entry of kinds. Each row keeps its own value, so picking in one leaves the others alone.
 */
import dayjs, { type Dayjs } from 'dayjs';
import { useState } from 'react';
import { Text, View } from 'react-native';

import { PickDateTimeProvider } from '~/core/date/PickDateTimeProvider';
import { InputItem } from '~/core/form/InputItem';
import { MomentPicker, type MomentPickerProps } from '~/core/form/MomentPicker';
import { GradientDivider } from '~/core/kit/GradientDivider';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';

/**
 * Taken once when the module loads, so the start value and the 至本月 limit do not move while the app
 * stays open.
 */
const now = dayjs();
const kinds: Record<string, MomentPickerProps> = {
  年份: { type: 'year' },
  '月份，至本月': { type: 'month', limit: [null, now] },
  日期: {},
  时间: { type: 'datetime' },
  '时间，含秒': { type: 'datetime', withSeconds: true },
  时刻: { type: 'time' },
  自定格式: { formatter: 'YYYY年M月D日' },
  停用: { disabled: true },
};

function Held(props: MomentPickerProps) {
  const [value, setValue] = useState<Dayjs | undefined>(now);
  // value and onValueChange come after the spread, so they win over the same props from kinds.
  return <MomentPicker {...props} value={value} onValueChange={setValue} />;
}

function Range() {
  // Both ends start undefined, so neither picker has a bound yet. Once from is 10 June, the second
  // picker gets that as its lower limit, and a picked to becomes the upper limit of the first.
  // Each change writes the pair back with the other end kept.
  const [[from, to], setRange] = useState<[from?: Dayjs, to?: Dayjs]>([]);
  return (
    <View style={{ flexDirection: 'row', alignItems: 'center', gap: 12, padding: 12, backgroundColor: 'white' }}>
      <MomentPicker style={{ flex: 1 }} value={from} limit={[null, to]} onValueChange={picked => setRange([picked, to])} />
      <GradientDivider vertical />
      <MomentPicker style={{ flex: 1 }} value={to} limit={[from]} onValueChange={picked => setRange([from, picked])} />
    </View>
  );
}

export default () => (
  <PickDateTimeProvider>
    <SafeInputScrollView>
      <Range />
      <GradientDivider />
      {Object.entries(kinds).map(([label, props]) => (
        <InputItem key={label} label={label}>
          <Held {...props} />
        </InputItem>
      ))}
      <InputItem label="自定内容" error="这一行有错误" contentInline>
        <Text>任意内容</Text>
      </InputItem>
    </SafeInputScrollView>
  </PickDateTimeProvider>
);
