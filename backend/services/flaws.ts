/*
 * Serves flaw records through `micro` routes for one flow and through `rest` methods for three
 * others, whose method names are built from a service's name. Handlers of both kinds fetch, save
 * and send through the `Flow<Flaw>` that the default export hands to their serve function, and
 * pass the calling user along with each call. What is sent passes through `flawIn` before it
 * reaches a flow, so form values never get into a record. One more route lists the organisations
 * to choose from.
 */
import { omitBy } from 'es-toolkit';
import { z } from 'zod';

import type { Call } from '../answer';
import { entity, found, list, micro } from '../micro';
import { rest } from '../rest';
import { withStatus } from '../withStatus';
import { wayTo } from '../world/equipment';
import { flaws, type Flaw } from '../world/flows/flaws';
import { orgsUnder, OrgType, servingOrgOf } from '../world/organisations';
import type { Flow } from '../world/workflows';

/** The values of the app's form that travel beside the record are not kept. */
const flawIn = (sent: Record<string, unknown>): Flaw => omitBy(sent, (_, name) => /Node/.test(String(name)));

/**
 * The record comes wrapped in `flawBean`. The loose object lets fields through that no schema
 * names, so they reach the flow instead of being stripped.
 */
const beanOf = ({ read }: Call) => flawIn(read({ flawBean: z.looseObject({}) }).flawBean);

function serveDistribution(flow: Flow<Flaw>) {
  const at = 'pdm-microservice-business/pdm/flaw';
  micro.get(`${at}/get`, ({ text, user }) => entity(flow.get(text('uuid'), user).record));
  micro.post(`${at}/save`, ({ args, user }) => entity(flow.save(flawIn(args), user)));
  micro.post(`${at}/send`, ({ args, user }) => entity(flow.send(flawIn(args), user)));
  micro.get(`${at}/pagelist`, ({ user, args: { assetId }, number }) => {
    // Those of a station or a room are the flaws of all that stands in it.
    const isWanted = (flaw: Flaw) => !assetId || wayTo(Number(flaw.assetId)).some(({ id }) => id === Number(assetId));
    // `page` is used as the offset of the first record, not as a page number: page 20 with 10
    // results gives the records at 20 to 29.
    const start = number('page');
    const all = flow.list(user).flatMap(({ record }) => (isWanted(record) ? [record] : []));
    return list(found(all.slice(start, start + number('results'))));
  });
}

/**
 * `service` forms the path and `name` the method, so 'aqscFlaw' and 'AqscFlaw' give
 * `aqscFlaw/queryAqscFlawDetail`.
 */
function serveLine(service: string, name: string, flow: Flow<Flaw>) {
  const methods: Record<string, (call: Call) => unknown> = {
    [`query${name}Detail`]: ({ text, user }) => flow.get(text('uuid'), user).record,
    [`save${name}`]: call => flow.save(beanOf(call), call.user),
    [`send${name}`]: call => flow.send(beanOf(call), call.user),
    [`query${name}Info`]: ({ user, args: { subburo }, paged }) => {
      // Without a `subburo` this stays undefined, which switches the filter below off.
      const units = subburo ? orgsUnder(String(subburo)).map(({ orgNo }) => orgNo) : undefined;
      const found = flow.list(user).flatMap(({ record }) => (!units || units.includes(record.factoryId ?? '') ? [record] : []));
      return paged(found);
    },
  };
  for (const [method, handler] of Object.entries(methods)) rest.post(`rest-service/QVZ/${service}/${method}`, withStatus(handler));
}

export default () => {
  serveDistribution(flaws.distribution);
  serveLine('aqscFlaw', 'AqscFlaw', flaws.safeProduction);
  serveLine('sqscFlaw', 'SqscFlaw', flaws.standard);
  serveLine('sqgfFlaw', 'SqgfFlaw', flaws.pv);

  micro.post('ptm-microservice-business/ptm/common/getOrgList', ({ user, text }) => {
    const units = orgsUnder(servingOrgOf(user.orgNo)).filter(({ orgType }) => orgType !== OrgType.consumer);
    // Only the exact text 'true' adds the entry for all, and it comes before the units.
    const all = text('is_show_all') === 'true' ? [{ org_no: '', org_name: '全部' }] : [];
    return list([...all, ...units.map(({ orgNo, orgName }) => ({ org_no: orgNo, org_name: orgName }))]);
  });
};
