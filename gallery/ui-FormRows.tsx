import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { z } from 'zod';

import { PickDateTimeProvider } from '~/core/date/PickDateTimeProvider';
import { UserAccessibleError } from '~/core/errors/userAccessible';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { validateBySchema } from '~/core/form/formErrorMap';
import { submit } from '~/core/form/submit';
import { Button } from '~/core/ui/Button';
import { FormControlProvider } from '~/core/ui/FormControlProvider';
import { FormRows, type Row } from '~/core/ui/FormRows';

const must = { required: true };
const weathers = ['晴', '多云', '阴', '小雨', '中雨', '大雨', '暴雨', '小雪', '中雪', '大雪', '暴雪', '雨夹雪', '冰雹', '雾霾', '沙尘'];

const failed = { isPending: false, error: new UserAccessibleError('服务器开小差了'), refetch: () => {} };

const order: Row[] = [
  { label: '工单编号', name: 'no', control: 'value' },
  { label: '计划清洗日期', name: 'date', control: 'date' },
  { label: '天气情况', name: 'weather', control: 'choice', options: weathers },
  { label: '站点（加载失败）', name: 'station', control: 'choice', options: undefined, query: failed },
  { label: '到场时间', name: 'arrival', control: 'date', type: 'datetime', withSeconds: true, marked: true },
  { label: '清洗人', name: 'cleaner', rules: must },
  { label: '联系电话', name: 'phone', keyboardType: 'phone-pad', rules: { type: 'phone' } },
  { label: '清洗记录', name: 'record', multiline: true },
];
const review: Row[] = [
  {
    label: '验收结果',
    name: 'flag',
    control: 'choice',
    options: [
      { value: 'T', label: '通过' },
      { value: 'F', label: '不通过' },
    ],
    rules: must,
  },
  { label: '验收建议', name: 'advice', rules: must, shownWhen: ({ flag }) => flag === 'F' },
  { label: '验收时间', name: 'time', control: 'date', type: 'datetime', readOnlyWhen: ({ flag }) => !flag },
];

const form = createForm({
  initialValues: { no: 'QX-2024-0301', record: '' },
  validate: validateBySchema(z.object({ record: z.string().max(10) })),
  onSubmit: () => new Promise(resolve => setTimeout(resolve, 1000)),
});

export default function NewFormRows() {
  const [readOnly, setReadOnly] = useState(false);
  return (
    <PickDateTimeProvider>
      <Form form={form}>
        <ScrollView className="bg-muted" keyboardShouldPersistTaps="handled" contentContainerClassName="gap-2">
          <FormControlProvider readOnly={readOnly}>
            <FormRows title="处理信息" rows={order} />
            <FormRows title="验收" rows={review} />
          </FormControlProvider>
          <View className="gap-3 p-4">
            <Button onPress={() => submit(form, { operation: '发送', checkPristine: 'none' })}>发送</Button>
            <Button variant="outline" onPress={() => setReadOnly(!readOnly)}>
              只读
            </Button>
          </View>
        </ScrollView>
      </Form>
    </PickDateTimeProvider>
  );
}
