import { use } from 'react';

import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { FieldTextInput, type FieldTextInputProps } from '~/core/form/FieldTextInput';
import { FetchPhoneWithUserNo } from '~/core/people/FetchPhoneWithUserNo';

export interface FieldPersonPhoneProps extends FieldTextInputProps {
  /** The field with the person, by its whole path. */
  of: string;
}

const phoneRule = { type: 'phone' } as const;

/** A row with the phone number of the person who is chosen in another row. While it may be edited, it follows that choice. */
export function FieldPersonPhone({ of, disabled = use(FormReadOnlyContext), field, ...props }: FieldPersonPhoneProps) {
  return (
    <>
      <FieldTextInput
        keyboardType="phone-pad"
        placeholder={`请输入${props.label ?? '电话'}`}
        {...props}
        disabled={disabled}
        field={{ ...field, rules: field?.rules ?? phoneRule }}
      />
      {!disabled && <FetchPhoneWithUserNo peopleNodeKey={of} phoneKey={props.name} />}
    </>
  );
}
