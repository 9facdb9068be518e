import { useQuery } from '@tanstack/react-query';

import type { FilterSection } from '~/core/ui/filter/filter';
import { useChoiceQuery } from '~/core/ui/NoChoices';

import { queryFactoryStationList } from './queries';

/** The filter section "用电企业", unless it is not for this user. */
export function useEnterpriseSections(key: string, enabled = true): FilterSection[] {
  const enterprises = useQuery({ ...queryFactoryStationList(), enabled });
  const query = useChoiceQuery(enterprises);
  return enabled ? [{ key, title: '用电企业', mode: 'single', searchable: true, data: enterprises.data ?? [], query }] : [];
}
