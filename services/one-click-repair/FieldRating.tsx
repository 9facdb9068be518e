import type { OwnFieldProps } from '~/core/fields/FormRows';
import { FieldInputItem } from '~/core/form/FieldInputItem';
import { useFormInstance } from '~/core/form/Form';

import { Rating } from './Rating';

const comments = ['非常不满意，特别失望', '不满意，有点失望', '一般，普普通通', '比较满意，仍可改善', '非常满意，堪称完美'];

export const starsOf = (level: unknown) => Number.parseInt(String(level), 10) || 0;

/** The stars of a report. A choice also words the comment, which the customer may then change. */
export function FieldRating({ name, label, field, disabled }: OwnFieldProps) {
  const form = useFormInstance();
  return (
    <FieldInputItem name={name} label={label} field={field}>
      {({ input }) => (
        <Rating
          value={starsOf(input.value)}
          editable={!disabled}
          onChange={stars => {
            input.onChange(stars);
            form.change('evaluateResult', comments[stars - 1]);
          }}
        />
      )}
    </FieldInputItem>
  );
}
