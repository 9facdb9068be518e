import { useState } from 'react';
import { createFormControl } from 'react-hook-form';
import { ScrollView, View } from 'react-native';

import { BottomSheet, BottomSheetClose, BottomSheetContent, BottomSheetScrollView, BottomSheetTrigger } from '~/core/ui/BottomSheet';
import { Button } from '~/core/ui/Button';
import { ArrayController, Form } from '~/core/ui/Form';
import { FormControlProvider } from '~/core/ui/FormControlProvider';
import { FormField } from '~/core/ui/FormField';
import { FormControl, FormItem } from '~/core/ui/FormItem';
import { FormMessage, FormRootMessage } from '~/core/ui/FormMessage';
import { FormDivider, FormInput, FormPicker } from '~/core/ui/FormValue';
import { Picker, PickerItem, PickerView } from '~/core/ui/Picker';

const weathers = ['晴', '多云', '阴', '小雨', '大雨', '雪', '雾', '大风', '沙尘', '雷暴', '冰雹', '高温'];

const form = createFormControl({
  defaultValues: { name: '', phone: '138', count: '', weather: '', note: '', parts: [{ name: '绝缘手套' }] },
});

interface Text {
  name: 'name' | 'phone' | 'count' | 'note' | `parts.${number}.name`;
  label: string;
  rules?: object;
  placeholder?: string;
  multiline?: boolean;
}

const texts: Text[] = [
  { name: 'name', label: '工作负责人', rules: { required: true, maxLength: 4 }, placeholder: '请输入' },
  { name: 'phone', label: '联系电话（手机或座机）', rules: { required: '请填写电话', pattern: /^1\d{10}$/ } },
  { name: 'count', label: '人数', rules: { max: 20, min: 2 } },
  { name: 'note', label: '备注', multiline: true, placeholder: '可以写几行' },
];

const TextRow = ({ name, label, rules, ...input }: Text) => (
  <FormField
    control={form.control}
    name={name}
    rules={rules}
    render={({ field }) => (
      <FormItem label={label}>
        <FormControl focusable>
          <FormInput {...field} {...input} />
        </FormControl>
        <FormMessage />
      </FormItem>
    )}
  />
);

const WeatherRow = () => (
  <FormField
    control={form.control}
    name="weather"
    rules={{ required: true }}
    render={({ field }) => (
      <BottomSheet snapPoints="70%">
        <BottomSheetTrigger asChild>
          <FormItem label="天气" pressable>
            <FormPicker value={field.value || null} />
            <FormMessage />
          </FormItem>
        </BottomSheetTrigger>
        <BottomSheetContent>
          <BottomSheetScrollView>
            <Picker value={field.value} onValueChange={field.onChange}>
              <PickerView>
                {weathers.map(weather => (
                  <BottomSheetClose key={weather} asChild>
                    <PickerItem value={weather}>{weather}</PickerItem>
                  </BottomSheetClose>
                ))}
              </PickerView>
            </Picker>
          </BottomSheetScrollView>
        </BottomSheetContent>
      </BottomSheet>
    )}
  />
);

const refuse = () => form.setError('root', { message: '该工单已被他人处理' });

export default function Forms() {
  const [state, setState] = useState({ readOnly: false, disabled: false });
  return (
    <Form {...form}>
      <ScrollView className="bg-muted" keyboardShouldPersistTaps="handled">
        <FormControlProvider {...state}>
          {texts.map(row => (
            <View key={row.name}>
              <TextRow {...row} />
              <FormDivider />
            </View>
          ))}
          <WeatherRow />
          <ArrayController
            control={form.control}
            name="parts"
            render={({ fields, append }) => (
              <View>
                {fields.map(({ id }, at) => (
                  <TextRow key={id} name={`parts.${at}.name`} label={`器具 ${at + 1}`} rules={{ required: true }} />
                ))}
                <Button variant="ghost" onPress={() => append({ name: '' })}>
                  添加器具
                </Button>
              </View>
            )}
          />
        </FormControlProvider>
        <View className="gap-3 p-4">
          <FormRootMessage />
          <Button onPress={form.handleSubmit(refuse)}>发送</Button>
          <View className="flex-row gap-3">
            <Button variant="outline" onPress={() => setState(s => ({ ...s, readOnly: !s.readOnly }))}>
              只读
            </Button>
            <Button variant="outline" onPress={() => setState(s => ({ ...s, disabled: !s.disabled }))}>
              停用
            </Button>
          </View>
        </View>
      </ScrollView>
    </Form>
  );
}
