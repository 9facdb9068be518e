import dayjs from 'dayjs';
import { useState } from 'react';
import { Image } from 'react-native';

import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { Messager } from '~/core/kit/Messager';
import { toShownAddress } from '~/core/media/mediaSource';
import { SignaturePad } from '~/core/media/SignaturePad';
import * as Sheet from '~/core/ui/BottomSheet';
import { Field, PickerRow, type FieldProps } from '~/core/ui/FormRows';
import { TO_THE_SECOND } from '~/core/workflow/defaults';

/** The patroller's signature. Saving one also notes the time. */
export function SignatureField(props: FieldProps) {
  const { name, label } = props;
  const form = useFormInstance();
  const address = useFieldValue<string | null | undefined>(name);
  const [isOpen, setIsOpen] = useState(false);
  function take(signature: string) {
    form.change(name, signature);
    form.change('qrTime', dayjs().format(TO_THE_SECOND));
    setIsOpen(false);
  }
  return (
    <Field {...props}>
      {() => (
        <Sheet.Root open={isOpen} onOpenChange={setIsOpen}>
          <PickerRow label={label} placeholder="请签名" onPress={() => setIsOpen(true)}>
            {address ? <SmallSignature address={address} /> : undefined}
          </PickerRow>
          <Sheet.Content dragsByHandleOnly>
            <Sheet.View>
              <Sheet.Header>
                <Sheet.Title>{label}</Sheet.Title>
              </Sheet.Header>
              <SignaturePad value={address} onChange={take} onUpload={form.hold} onEmpty={() => Messager.info('请先签名')} />
            </Sheet.View>
          </Sheet.Content>
        </Sheet.Root>
      )}
    </Field>
  );
}

const SmallSignature = ({ address }: { address: string }) => (
  <Image aria-label="签名" source={{ uri: toShownAddress(address) }} resizeMode="contain" style={{ width: 64, height: 80 }} />
);
