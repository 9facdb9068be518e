import { memo } from 'react';

import { FieldTextInput } from '~/core/form/FieldTextInput';

import type { DynaComponent } from '../faceRoot';
import { getDisplayFieldName, useDisplayFieldValue, useModelField } from '../form/fieldHooks';

export const ModelFieldText = memo(function ModelFieldText({ component, multiline }: { component: DynaComponent; multiline?: boolean }) {
  const { field, visible, editable, row } = useModelField(component);
  const text = useDisplayFieldValue(component);
  if (!visible) return null;
  // Typing into a caption would put it in the place of its code.
  const canType = editable && getDisplayFieldName(component) === component.name;
  return (
    <FieldTextInput
      {...row}
      value={text ?? ''}
      editable={canType}
      multiline={multiline}
      freeInput={canType}
      extra={component.unit ?? undefined}
      onFocus={() => field.beginTyping()}
      onBlur={() => field.endTyping()}
    />
  );
});
