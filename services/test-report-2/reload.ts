import { queryClient } from '~/core/query/queryClient';

import { querySybgBaseInfo, querySybgChildInfoByBaseId } from './endpoints';

// Neither of them fails: the write before has succeeded all the same, and the list tells of its own trouble.

export const reloadReports = () => queryClient.invalidateQueries({ queryKey: [querySybgBaseInfo.name] });

export const reloadSubReports = (uuid?: string | null) =>
  queryClient.invalidateQueries({ queryKey: [querySybgChildInfoByBaseId.name, { uuid }] });
