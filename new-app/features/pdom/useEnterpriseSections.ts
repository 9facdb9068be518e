import { useQuery } from '@tanstack/react-query';

import type { FilterSection } from '~/core/ui/filter/filter';

import { queryFactoryStationList } from './queries';

/** The filter section "用电企业", as soon as the enterprises have loaded. */
export function useEnterpriseSections(key: string, enabled = true): FilterSection[] {
  const { data } = useQuery({ ...queryFactoryStationList(), enabled });
  return enabled && data ? [{ key, title: '用电企业', mode: 'single', searchable: true, data }] : [];
}
