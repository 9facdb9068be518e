import { endpoint } from '~/core/api/endpoint';
import { restRows } from '~/core/api/restRows';
import { takeCount } from '~/services/registry/count';

export const getPatrolTaskCount = endpoint({ ...restRows.queryPatrolCount, take: takeCount, background: true });
