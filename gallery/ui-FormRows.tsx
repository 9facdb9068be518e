import { useState } from 'react';
import { ScrollView, View } from 'react-native';
import { Form } from '~/core/form/Form';
import { submit } from '~/core/form/submit';
import { PickDateTimeProvider } from '~/core/pick/PickDateTimeProvider';
import { Button } from '~/core/ui/Button';
import { FormControlProvider } from '~/core/ui/FormControlProvider';
import { FormRows, type Row } from '~/core/ui/FormRows';
import { form, groups } from './form-sample';

/** The rows of the sample form, in the looks of the new screens. */
export default function NewRows() {
  const [readOnly, setReadOnly] = useState(false);
  return (
    <PickDateTimeProvider>
      <Form form={form}>
        <ScrollView className="bg-muted" keyboardShouldPersistTaps="handled" contentContainerClassName="gap-2">
          <FormControlProvider readOnly={readOnly}>
            {Object.entries(groups).map(([title, rows]) => (
              <FormRows key={title} title={title} rows={rows as Row[]} />
            ))}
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
