/*
 * Serves repair reports and, read from a store of their own, fault records. Everything written
 * goes through `recordIn`, which strips what the form must not set, except a rating: `save` picks
 * that out and amends the finished report directly. The handlers sit in a table whose keys become
 * the last part of their paths.
 */
import { omit, omitBy } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call, type Handler } from '../answer';
import { rest } from '../rest';
import { withStatus } from '../withStatus';
import { deviceUnder } from '../world/equipment';
import { faultRecords, orgOfUnit, repairs, REPORTED } from '../world/flows/repairs';
import { orgsUnder } from '../world/organisations';
import { inDateLimit } from './statistics/inDateLimit';

/** Neither the values of the app's form that travel beside the record, nor what only a rating may set. */
function recordIn({ args, user, number }: Call) {
  // Only a new record has its device checked; one with a uuid skips this.
  if (!args.uuid && !deviceUnder(user.orgNo, number('factoryId'))) refuse('用电单位不存在');
  const fields = omitBy(args, (_, name) => String(name).endsWith('Node'));
  // Dropping these keeps an ordinary save or send from rating a report.
  return omit(fields, ['clr', 'clTimeMoment', 'sfpj', 'starLevel', 'evaluateResult']);
}

function ordersOf(call: Call) {
  const { status, subburo, business_source: source } = call.args;
  // A filter that the call leaves out stays undefined and lets all orders pass.
  const states = status ? String(status).split(',') : undefined;
  const units = subburo ? orgsUnder(String(subburo)).map(({ orgNo }) => orgNo) : undefined;
  return repairs
    .list(call.user)
    .filter(inDateLimit(call))
    .map(({ record }) => record)
    .filter(order => !states || states.includes(order.status))
    .filter(order => !source || order.businesssource === source)
    .filter(order => !units || units.includes(orgOfUnit(order) ?? ''));
}

/** The one write that a finished report still takes is its rating. */
function save(call: Call) {
  const { args, user, read } = call;
  const filed = args.uuid ? repairs.get(String(args.uuid), user) : undefined;
  // A rating needs a stored report that has ended, that came in as `REPORTED`, and a call that
  // says "end" too. All else takes the ordinary way, where rating fields are dropped.
  if (filed?.record.status !== 'end' || filed.record.businesssource !== REPORTED || args.status !== 'end') {
    return repairs.save(recordIn(call), user);
  }
  // A report can be rated once; a second try stops here.
  if (filed.record.starLevel) refuse('该报修已评价，不能修改');
  // Stars must be whole numbers from 1 to 5, and are stored as text.
  const { starLevel, evaluateResult } = read({ starLevel: z.number().int().min(1).max(5), evaluateResult: z.string() });
  return repairs.amend(filed, { starLevel: String(starLevel), evaluateResult, sfpj: '已评价' });
}

const methods: Record<string, Handler> = {
  QueryRepairData: call => call.paged(ordersOf(call)),
  QueryRepairTotal: call => ordersOf(call).length,
  QueryRepairDetail: ({ text, user }) => repairs.get(text('uuid'), user).record,
  SaveRepairData: save,
  SendRepairData: call => repairs.send(recordIn(call), call.user),

  // Paged before the records are unwrapped, so only the entries of one page are mapped.
  QueryFaulthandleData: call => call.paged(faultRecords.list(call.user)).map(({ record }) => record),
  QueryFaulthandleDetail: ({ text, user }) => faultRecords.get(text('uuid'), user).record,
  SaveFaulthandleData: call => faultRecords.save(recordIn(call), call.user),
};

export default () => {
  for (const [method, handler] of Object.entries(methods)) rest.post(`rest-service/QVZ/repair/${method}`, withStatus(handler));
};
