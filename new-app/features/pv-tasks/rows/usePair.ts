import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { useFunc } from '~/core/tools/reactHooks';
import type { FieldProps } from '~/core/ui/FormRows';

import { joinNamed, splitNamed, type Named } from '../people';

/** A row that shows names, and keeps their ids in a second field. */
export interface PairProps extends FieldProps {
  idName: string;
}

/** What the two fields hold, and a function that writes both, with any other fields that the pick fills. */
export function usePair({ name, idName }: PairProps) {
  const form = useFormInstance();
  const chosen = splitNamed(useFieldValue(idName), useFieldValue(name));
  const choose = useFunc((all: readonly Named[], others?: Record<string, unknown>) => {
    const joined = joinNamed(all);
    form.batch(() => {
      for (const [field, value] of Object.entries({ [idName]: joined.id, [name]: joined.name, ...others })) form.change(field, value);
    });
  });
  return [chosen, choose] as const;
}
