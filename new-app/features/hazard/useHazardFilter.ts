import { useState } from 'react';

import type { ListFilter } from '~/core/paging/FilteredList';
import { useAccountType } from '~/core/people/useAuthority';
import { idsOf, type FilterValue } from '~/core/ui/filter/filter';
import { useEnterpriseSections } from '~/new-app/features/pdom/useEnterpriseSections';

/** Also the parameter by which the overview hands its choice to a type's list. */
export const FACTORY_FILTER_KEY = 'factory';

/** The chosen enterprise, and the filter that chooses it, which a customer is not offered. */
export function useHazardFilter(firstFactoryId?: string): { factoryId?: string; filter?: ListFilter } {
  const [value, setValue] = useState<FilterValue>(firstFactoryId ? { [FACTORY_FILTER_KEY]: firstFactoryId } : {});
  const sections = useEnterpriseSections(FACTORY_FILTER_KEY);
  const isOffered = useAccountType() === 'A';
  return { factoryId: idsOf(value[FACTORY_FILTER_KEY])[0], filter: isOffered ? { value, setValue, sections } : undefined };
}
