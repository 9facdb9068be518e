import { memo } from 'react';

import { FieldTextInput } from '~/core/form/FieldTextInput';
import type { FieldOptions } from '~/core/form/useFieldInput';

import type { DynaComponent } from '../faceRoot';
import { useModelField } from '../form/fieldHooks';

/** The form holds a number or nothing, whatever is typed. */
const asNumber: FieldOptions = {
  format: value => (typeof value === 'number' ? String(value) : ''),
  parse(text) {
    const number = Number.parseFloat(String(text));
    return Number.isFinite(number) ? number : undefined;
  },
};

export const ModelFieldNumber = memo(function ModelFieldNumber({ component }: { component: DynaComponent }) {
  const { field, visible, editable, row } = useModelField(component);
  if (!visible) return null;
  return (
    <FieldTextInput
      {...row}
      field={asNumber}
      keyboardType="numeric"
      editable={editable}
      multiline={false}
      freeInput={editable}
      extra={component.unit ?? undefined}
      onFocus={() => field.beginTyping()}
      onBlur={() => field.endTyping()}
    />
  );
});
