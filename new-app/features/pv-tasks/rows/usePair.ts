import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { useFunc } from '~/core/tools/reactHooks';
import type { FieldProps } from '~/core/ui/FormRows';

import { joinNamed, splitNamed, type Named } from '../people';

/** A row that shows names, and keeps their ids in a second field. */
export interface PairProps extends FieldProps {
  idName: string;
}

/** What the two fields hold; a function that writes both, with any other fields that the pick fills; and one for a choice that nobody made. */
export function usePair({ name, idName }: PairProps) {
  const form = useFormInstance();
  const held = { id: useFieldValue(idName), name: useFieldValue(name) };
  const chosen = splitNamed(held.id, held.name);
  const fieldsOf = (all: readonly Named[]) => {
    const joined = joinNamed(all, held);
    return { [idName]: joined.id, [name]: joined.name };
  };
  const choose = useFunc((all: readonly Named[], others?: Record<string, unknown>) =>
    form.batch(() => {
      for (const [field, value] of Object.entries({ ...fieldsOf(all), ...others })) form.change(field, value);
    }),
  );
  const propose = useFunc((all: readonly Named[]) => form.fill(fieldsOf(all)));
  return [chosen, choose, propose] as const;
}
