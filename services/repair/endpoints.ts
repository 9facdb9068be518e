import { endpoint } from '~/core/api/endpoint';
import { takeCount } from '~/services/registry/count';

/** Of an organisation's repair orders, those that are not finished. */
export const getRepairTaskCount = endpoint({
  name: 'repair-task-count',
  via: 'olderService',
  path: 'rest-service/QVZ/repair/QueryRepairTotal',
  send: (buro: string | undefined) => ({ json: { buro, status: 'gzsl,gzqx,gzgd' } }),
  take: takeCount,
});
