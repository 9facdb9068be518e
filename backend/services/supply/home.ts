import { sumBy } from 'es-toolkit';

import type { Call } from '../../answer';
import { BUSINESS, legacy } from '../../legacy';
import { rest } from '../../rest';
import { currentAlarmsUnder } from '../../world/alarms';
import { FIRST_DAY } from '../../world/clock';
import { demoTable } from '../../world/demoTable';
import { valuesOf } from '../../world/deviceBook/records';
import { equipmentOf, equipmentUnder, type Equipment } from '../../world/equipment';
import { flaws } from '../../world/flows/flaws';
import { FINISHED, patrols } from '../../world/flows/patrols';
import { repairs } from '../../world/flows/repairs';
import { orgsUnder, OrgType } from '../../world/organisations';
import { sliceAt, type Span } from '../../world/periods';
import { energyBetween } from '../../world/plant/power';
import { latestOf } from '../../world/readings';
import { asFarAsRead, incomingBaysOf, loadRangesOf } from '../../world/supply';
import { capacityOf } from '../../world/tariff';
import type { Flow } from '../../world/workflows';
import { shown } from '../energy/asked';
import { askedOrg } from './asked';

const energyOf = (bays: Equipment[], { from, to }: Span) => sumBy(bays, bay => energyBetween(bay, from, to));

/** The years before last month take long to add up for sixty customers, and stay as they are. */
const counted = demoTable(() => new Map<string, number>());

function energyBefore(bay: Equipment, time: number) {
  const key = `${bay.id} ${time}`;
  if (!counted().has(key)) counted().set(key, energyBetween(bay, FIRST_DAY, time));
  return counted().get(key)!;
}

function electricityOf(bays: Equipment[]) {
  const month = sliceAt('month', Date.now());
  const lastMonth = sliceAt('month', month.from - 1);
  const [last, current] = [energyOf(bays, lastMonth), energyOf(bays, asFarAsRead(month))];
  const [lastLoads, currentLoads] = loadRangesOf(bays, [lastMonth, month]);
  const load = sumBy(bays, bay => latestOf(bay, 'GEN_Pt')?.[1] ?? 0);
  const capacity = sumBy(bays, capacityOf);
  return {
    yxrl: capacity,
    totalele2: shown(sumBy(bays, bay => energyBefore(bay, lastMonth.from)) + last + current),
    curmonthele2: shown(current),
    lastmonthele2: shown(last),
    curfh: shown(load),
    lastmonthmaxfh: lastLoads?.max,
    curmonthmaxfh: currentLoads?.max,
    curfhl: shown((100 * load) / capacity),
  };
}

function transformerOf(device: Equipment) {
  const { model, maker } = valuesOf(device);
  const rate = latestOf(device, 'GEN_LoadRate')?.[1];
  return { id: device.id, name: device.name, edrl: device.capacity, xh: model, sccj: maker, fzl: rate && shown(rate) };
}

function homeOf(call: Call) {
  const { orgNo, orgType } = askedOrg(call, 'org');
  const transformers = equipmentOf(orgNo, 'PowerTransformer');
  const alarms = currentAlarmsUnder(orgNo);
  const stations = new Set(equipmentUnder(orgNo).map(({ id }) => String(id)));
  const ordersOf = <Fields extends { factoryId?: string }>(prefix: string, flow: Flow<Fields>, lastStatus: string) => {
    const own = flow.list(call.user).filter(({ record }) => stations.has(String(record.factoryId)));
    const handled = own.filter(({ record }) => record.status === lastStatus).length;
    return { [`${prefix}wclnum`]: own.length - handled, [`${prefix}yclnum`]: handled };
  };
  return {
    usernum: orgsUnder(orgNo).filter(org => org.orgType === OrgType.consumer).length,
    pdfnum: equipmentOf(orgNo, 'SwitchRoom').length,
    byqnum: transformers.length,
    byqinfos: orgType === OrgType.consumer ? transformers.map(transformerOf) : [],
    ...electricityOf(incomingBaysOf(orgNo)),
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
