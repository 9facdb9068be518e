import { memo } from 'react';

import { getFormatter, readDate } from '~/core/form/dateText';
import { FieldInputItem } from '~/core/form/FieldInputItem';
import { MomentPicker } from '~/core/form/MomentPicker';

import type { DynaComponent } from '../faceRoot';
import { useModelField } from '../form/fieldHooks';

/** The service keeps a time with every date. */
const STORED = getFormatter('datetime', true);

export const ModelFieldDate = memo(function ModelFieldDate({ component, type }: { component: DynaComponent; type: 'date' | 'datetime' }) {
  const { field, visible, editable, row } = useModelField(component);
  if (!visible) return null;
  return (
    <FieldInputItem {...row}>
      {({ input }) => (
        <MomentPicker
          type={type}
          value={readDate(input.value, STORED)}
          disabled={!editable}
          onValueChange={picked => field.changeValue(picked.format(STORED))}
        />
      )}
    </FieldInputItem>
  );
});
