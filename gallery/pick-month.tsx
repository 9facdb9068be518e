import dayjs from 'dayjs';
import { useState } from 'react';
import { ScrollView } from 'react-native';

import { ListItem } from '~/core/kit/ListItem';
import { usePicker } from '~/core/pick/pickerAnswer';
import type { PickedMonth, PickMonthOptions } from '~/core/pick/PickMonth';

const cases: Record<string, PickMonthOptions> = {
  月份: {},
  '月份，已有选择': { value: '2024-05-31' },
  '月份，2023 年 3 月至今': { value: '2023-06-01', min: '2023-03-15', max: dayjs() },
  年份: { dateType: 'year', value: new Date() },
  自定标题: { title: '选择账单月份', value: '不是日期' },
};

export default function Months() {
  const pickMonth = usePicker<PickedMonth, PickMonthOptions>('PickMonth');
  const [answers, setAnswers] = useState<Record<string, string>>({});
  return (
    <ScrollView>
      {Object.entries(cases).map(([name, options]) => (
        <ListItem
          key={name}
          title={name}
          extra={answers[name]}
          arrow
          divider
          onPress={async () => {
            const result = await pickMonth(options);
            const answer = result.type === 'Picked' ? result.value.format('YYYY-MM-DD') : '未选择';
            setAnswers(known => ({ ...known, [name]: `${known[name] ?? ''} ${answer}` }));
          }}
        />
      ))}
    </ScrollView>
  );
}
