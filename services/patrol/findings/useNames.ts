import { useMemo } from 'react';
import { get } from 'react-hook-form';

import { useFormValue } from '~/core/form/useFormValue';
import { toPath } from '~/core/form/values';

/** One text of each entry of a list in the form around. What is typed elsewhere in the list draws nothing again. */
export function useNames(list: string, field: string) {
  const joined = useFormValue(values => {
    const entries: unknown = get(values, toPath(list));
    return JSON.stringify(Array.isArray(entries) ? entries.map(entry => String(get(entry, field) ?? '')) : []);
  });
  return useMemo(() => JSON.parse(joined) as string[], [joined]);
}
