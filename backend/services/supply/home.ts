/*
 * Gathers all that a unit's home shows into one answer: counts of customers, rooms, transformers,
 * alarms and orders, together with the figures of `electricityOf`. The organisation is settled
 * first, which refuses one outside the user's reach, and its number then bounds everything that is
 * counted. A second, legacy method counts the unit's devices of one class.
 */
import type { Call } from '../../answer';
import { BUSINESS, legacy } from '../../legacy';
import { rest } from '../../rest';
import { currentAlarmsUnder } from '../../world/alarms';
import { valuesOf } from '../../world/deviceBook/records';
import { equipmentOf, equipmentUnder, type Equipment } from '../../world/equipment';
import { flaws } from '../../world/flows/flaws';
import { FINISHED, patrols } from '../../world/flows/patrols';
import { repairs } from '../../world/flows/repairs';
import { orgsUnder, OrgType } from '../../world/organisations';
import { latestOf } from '../../world/readings';
import type { Flow } from '../../world/workflows';
import { shown } from '../energy/asked';
import { askedOrg } from './asked';
import { electricityOf } from './electricityOf';

/**
 * Without a reading `fzl` stays undefined, whereas a rate of 0 is shown as 0.
 */
function transformerOf(device: Equipment) {
  const { model, maker } = valuesOf(device);
  const rate = latestOf(device, 'GEN_LoadRate')?.[1];
  return { id: device.id, name: device.name, edrl: device.capacity, xh: model, sccj: maker, fzl: rate && shown(rate) };
}

function homeOf(call: Call) {
  const { orgNo, orgType } = askedOrg(call, 'org');
  const transformers = equipmentOf(orgNo, 'PowerTransformer');
  const alarms = currentAlarmsUnder(orgNo);
  // Ids as text, the form in which the orders' `factoryId` is looked up below.
  const stations = new Set(equipmentUnder(orgNo).map(({ id }) => String(id)));
  // Each flow ends in a status of its own, so the caller names it. Of 5 patrols with 2 finished,
  // the prefix `xs` gives `xswclnum` 3 and `xsyclnum` 2.
  const ordersOf = <Fields extends { factoryId?: string }>(prefix: string, flow: Flow<Fields>, lastStatus: string) => {
    // The flow gives what the user may see; this narrows it to the unit asked for, which may lie
    // further down. An order without a `factoryId` matches nothing and drops out.
    const own = flow.list(call.user).filter(({ record }) => stations.has(String(record.factoryId)));
    const handled = own.filter(({ record }) => record.status === lastStatus).length;
    return { [`${prefix}wclnum`]: own.length - handled, [`${prefix}yclnum`]: handled };
  };
  // Only a consumer gets its transformers one by one. Other units get their number and an empty
  // list.
  return {
    usernum: orgsUnder(orgNo).filter(org => org.orgType === OrgType.consumer).length,
    pdfnum: equipmentOf(orgNo, 'SwitchRoom').length,
    byqnum: transformers.length,
    byqinfos: orgType === OrgType.consumer ? transformers.map(transformerOf) : [],
    ...electricityOf(orgNo),
    ...Object.fromEntries([1, 2, 3].map(level => [`alarm${level}num`, alarms.filter(alarm => alarm.level === level).length])),
    ...ordersOf('xs', patrols.distribution, FINISHED),
    ...ordersOf('quex', flaws.distribution, 'END'),
    ...ordersOf('qiax', repairs, 'end'),
  };
}

export default () => {
  rest.on('rest-service/newenergy/energyexfunction', { getPdHomeData: call => ({ pdhomedata: homeOf(call) }) });
  legacy.on(BUSINESS, 'Resource_Handler', 'getDevCount', call => ({
    count: equipmentUnder(askedOrg(call, 'subburo').orgNo).filter(({ className }) => className === call.args.classname).length,
  }));
};
