import { use, type ComponentType } from 'react';
import type { FieldValues } from 'react-hook-form';

import { FieldDevicePicker as FieldDevice } from '~/core/equipment/FieldDevicePicker';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { createFormRows, type RowOf } from '~/core/form/createFormRows';
import { FieldInputItem, type FormFieldProps } from '~/core/form/FieldInputItem';
import { FieldMomentPicker } from '~/core/form/FieldMomentPicker';
import { FieldRadioGroup } from '~/core/form/FieldRadioGroup';
import { FieldText } from '~/core/form/FieldText';
import { FieldTextInput } from '~/core/form/FieldTextInput';
import { List } from '~/core/kit/List';
import { FieldImageWall } from '~/core/media/FieldImageWall';
import { FieldDictCodePicker } from '~/core/pick/FieldDictCodePicker';

import { FieldDevicePicker, FieldOrganizationPicker } from './FieldOrganizationPicker';
import { FieldOrgPickerMultiple } from './FieldOrgPicker';
import { FieldPersonPhone } from './FieldPersonPhone';

export interface OwnFieldProps extends FormFieldProps {
  disabled?: boolean;
}

const OwnField = ({ Field, ...props }: OwnFieldProps & { Field: ComponentType<OwnFieldProps> }) => <Field {...props} />;

const fields = {
  text: FieldTextInput,
  value: FieldText,
  choice: FieldRadioGroup,
  date: FieldMomentPicker,
  code: FieldDictCodePicker,
  /** A person, department or organisation, as one value. */
  person: FieldOrgPickerMultiple,
  /** The number of the person in the field `of`. */
  phone: FieldPersonPhone,
  /** A device, as one value. */
  equipment: FieldDevice,
  /** Both as the fields that `nameMap` names. */
  organization: FieldOrganizationPicker,
  device: FieldDevicePicker,
  /** Pictures and other attachments, as the list of their addresses. */
  images: FieldImageWall,
  /** Draws its control by its own `children`. */
  item: FieldInputItem,
  /** A whole row that a feature has made, as `Field`. */
  own: OwnField,
};

export type Row<Values = FieldValues> = RowOf<typeof fields, Values>;

/** The rows of a legacy form. */
export const FormRows = createFormRows({
  fields,
  Section: ({ title, children }) => (
    <List Header={title} hideDivider>
      {children}
    </List>
  ),
  ReadOnly: ({ readOnly, children }) => <FormReadOnlyContext value={use(FormReadOnlyContext) || readOnly}>{children}</FormReadOnlyContext>,
  useReadOnly: () => use(FormReadOnlyContext),
  // Some pickers don't ask the context.
  readOnlyProps: { disabled: true },
});
