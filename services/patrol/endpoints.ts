import { endpoint } from '~/core/api/endpoint';
import { takeCount } from '~/services/registry/count';

export const getPatrolTaskCount = endpoint({
  name: 'patrol-task-count',
  via: 'olderService',
  path: 'rest-service/QVZ/tour/statTourTaskCurNum',
  send: () => ({ json: {} }),
  take: takeCount,
});
