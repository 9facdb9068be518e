import { endpoint } from '~/core/api/endpoint';
import { restRows } from '~/core/api/restRows';
import { takeCount } from '~/services/registry/count';

/** Of an organisation's repair orders, those that are not finished. */
export const getRepairTaskCount = endpoint({
  ...restRows.queryRepairTaskCount,
  send: (buro: string | undefined) => ({ json: { buro, status: 'gzsl,gzqx,gzgd' } }),
  background: true,
  take: takeCount,
});
