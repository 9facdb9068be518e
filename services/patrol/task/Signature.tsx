import dayjs from 'dayjs';
import { ScrollView } from 'react-native';

import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { SignaturePad } from '~/core/media/SignaturePad';
import { TO_THE_SECOND } from '~/core/workflow/defaults';

/** The confirming person signs the task of the form around. */
export function Signature() {
  const form = useFormInstance();
  const address = useFieldValue<string | undefined>('fjQrr');
  const confirm = (signed: string) =>
    form.batch(() => {
      form.change('fjQrr', signed);
      form.change('qrTime', dayjs().format(TO_THE_SECOND));
    });
  return (
    <ScrollView className="bg-background">
      <SignaturePad value={address} onChange={confirm} onUpload={form.hold} />
    </ScrollView>
  );
}
