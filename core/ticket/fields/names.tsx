import { StyleSheet, View } from 'react-native';

import type { OrganizationFieldValue } from '~/core/fields/FieldOrgPicker';
import type { OwnFieldProps } from '~/core/fields/FormRows';
import { FieldTextInput } from '~/core/form/FieldTextInput';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { Button } from '~/core/kit/Button';
import { usePickOrganization } from '~/core/people/usePickOrganization';

import { textOf } from '../model/names';
import { usePickNames } from './usePickNames';

// A button doesn't take the focus from the text, which must show what was picked all the same.
const input = { multiline: true, freeInput: false, placeholder: '请输入或选择' };
const button = { type: 'outline', size: 'small' } as const;

/** Names without ids. A pick takes the place of the text, or with `multiple` goes after it. */
export function FieldFreeEditUser({ multiple, ...props }: OwnFieldProps & { multiple?: boolean }) {
  const { name, label = '', disabled } = props;
  const form = useFormInstance();
  const typed = textOf(useFieldValue(name)).trim();
  const pick = usePickOrganization();
  const choose = () =>
    void pick({
      pickable: 'U',
      multiple,
      onPicked: ({ users }) => form.change(name, [multiple && typed, ...users.map(({ userName }) => userName)].filter(Boolean).join(',')),
    });
  return (
    <FieldTextInput {...input} {...props}>
      {!disabled && (
        <View style={styles.buttons}>
          <Button {...button} title="选择" aria-label={`选择${label}`} onPress={choose} />
        </View>
      )}
    </FieldTextInput>
  );
}

/** Names as a text, and beside it in the field `node` the people who were last picked. Typing leaves those as they are, and a pick the text. */
export function FieldInputAndPicker({ node, ...props }: OwnFieldProps & { node: string }) {
  const { name, label = '', disabled } = props;
  const form = useFormInstance();
  const picked = useFieldValue<OrganizationFieldValue | undefined>(node);
  const typed = textOf(useFieldValue(name));
  const pick = usePickNames();

  const hold = (people?: OrganizationFieldValue) =>
    form.batch(() => {
      form.change(node, people);
      form.change(name, people?.name ?? '');
    });
  const choose = () => pick({ id: '', ...picked, name: typed }, hold);
  return (
    <FieldTextInput {...input} {...props}>
      <View style={styles.buttons}>
        <Button {...button} title="选择" aria-label={`选择${label}`} disabled={disabled} onPress={choose} />
        <Button {...button} title="清除" aria-label={`清除${label}`} disabled={disabled} onPress={() => hold()} />
      </View>
    </FieldTextInput>
  );
}

const styles = StyleSheet.create({ buttons: { flexDirection: 'row', gap: 6, marginStart: 6 } });
