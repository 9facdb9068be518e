import { omit } from 'es-toolkit';
import { randomUUID } from 'node:crypto';
import { z } from 'zod';

import { refuse, refusingBy, type Call, type Handler } from '../../answer';
import { entity, found, micro, page, simple } from '../../micro';
import { rest } from '../../rest';
import { formatTime } from '../../world/clock';
import { nameOfCode } from '../../world/codes';
import { deviceUnder } from '../../world/equipment';
import { patrols, WALKING, wholeTask } from '../../world/flows/patrols';
import type { User } from '../../world/organisations';
import { checkItemGroups, type Patrol } from '../../world/patrolRecords';
import type { Flow } from '../../world/workflows';

type Sent = Record<string, unknown>;

/** The state travels as `zt`. Check-ins come by a call of their own: the app's copy of them is older. */
function writtenBy({ zt, ...sent }: Sent): Patrol & { uuid?: unknown; status?: unknown } {
  return { status: zt, ...omit(sent, ['scanlist']) };
}

const existing = (sent: Sent) => (sent.uuid ? writtenBy(sent) : refuse('缺少参数 uuid'));

function serveDistribution(flow: Flow<Patrol>) {
  const at = 'pdm-microservice-business/pdm/tour';
  const currentOf = (user: User) => flow.list(user).flatMap(({ record }) => (record.status === WALKING ? [record] : []));

  rest.post('rest-service/QVZ/tour/statTourTaskCurNum', ({ user }) => ({ status: '0', result: currentOf(user).length }));
  micro.get(`${at}/get`, ({ text, user }) => entity(wholeTask(flow, flow.get(text('taskUuid'), user))));
  micro.get(`${at}/pageList`, ({ user, args: { tourProperty }, number }) => {
    const types = tourProperty ? String(tourProperty).split(',') : undefined;
    const rows = currentOf(user).filter(task => !types || types.includes(task.tourProperty ?? ''));
    const heads = rows.map(task => omit(task, ['reportList']));
    return page(found(heads), number('pageNum') + 1, number('pageSize'));
  });
  for (const method of ['save', 'send'] as const) {
    micro.post(`${at}/${method}`, ({ args, user }) => {
      flow[method](existing(args), user);
      return simple('操作成功');
    });
  }
}

/** These services say yes by `status` 1, beside whatever the handler gives. */
const withStatusOne = (handler: (call: Call) => object | void): Handler =>
  refusingBy(
    message => ({ status: 0, message }),
    call => ({ status: 1, message: '', ...handler(call) }),
  );

const sentIn = ({ read }: Call): Sent => read({ result: z.looseObject({}) }).result;

/** `create` makes a task of one that is sent without an id. */
function serveLine(service: string, flow: Flow<Patrol>, create: (sent: Sent, user: User) => Patrol = existing) {
  rest.on(`rest-service/newenergy/${service}`, {
    queryTourTaskInfo: withStatusOne(({ user, args: { uuid, xsxz, subburo }, paged }) => {
      const isWanted = ({ tourProperty, factoryId }: Patrol) =>
        (!xsxz || tourProperty === xsxz) && (!subburo || deviceUnder(String(subburo), Number(factoryId)));
      const found = uuid ? [flow.get(String(uuid), user)] : flow.list(user).filter(({ record }) => isWanted(record));
      const tasks = paged(found, 20).map(filed => wholeTask(flow, filed));
      return { tourtaskinfo: tasks.map(({ status, ...task }) => ({ ...task, zt: status })) };
    }),
    saveTourTask: withStatusOne(call => void flow.save(existing(sentIn(call)), call.user)),
    sendTourTask: withStatusOne(call => {
      const sent = sentIn(call);
      flow.send(sent.uuid ? writtenBy(sent) : create(sent, call.user), call.user);
    }),
  });
}

function newStationTask(sent: Sent, user: User): Patrol {
  const station = deviceUnder(user.orgNo, Number(sent.factoryId));
  if (station?.className !== 'EpowerSystem') refuse('用电单位不存在');
  return {
    ...writtenBy(sent),
    tourTypeName: '光伏设备',
    tourPropertyName: nameOfCode('DNPXS_XSXZ', sent.tourProperty),
    bzrName: user.userName,
    bzTime: formatTime(Date.now()),
  };
}

const Reading = z.object({ taskuuid: z.string(), type: z.enum(['NFC', 'SCAN']), sbid: z.coerce.string() });

/** Takes the check-ins of the tasks of these kinds. */
const checkIn = (...flows: [Flow<Patrol>, ...Flow<Patrol>[]]) =>
  withStatusOne(({ read, user }) => {
    const { taskuuid, type, sbid } = read({ scanornfcdata: Reading }).scanornfcdata;
    const flow = flows.find(kind => kind.mayActOn(taskuuid, user) !== undefined) ?? flows[0];
    const { status, xslxlist, scanlist = [] } = wholeTask(flow, flow.get(taskuuid, user));
    if (status !== WALKING) refuse('该巡视任务不在执行环节');
    const { name, cls } = xslxlist?.find(({ id }) => id === sbid) ?? refuse('设备不在巡视线路中');
    const entry = { uuid: randomUUID(), sbid, sbmc: name, sblx: cls, type, time: formatTime(Date.now()), user: user.userName };
    flow.amend(flow.get(taskuuid, user), { scanlist: [...scanlist, entry] });
  });

export default () => {
  serveDistribution(patrols.distribution);
  serveLine('aqscxs', patrols.safeProduction);
  serveLine('ptmxs', patrols.standard);
  serveLine('pvxs', patrols.pv);
  serveLine('dnpxs', patrols.dn, newStationTask);

  rest.on('rest-service/newenergy/aqscxs', { saveScanAndNFCRecord: checkIn(patrols.safeProduction) });
  rest.on('rest-service/newenergy/ptmxs', { saveScanAndNFCRecord: checkIn(patrols.standard, patrols.pv) });
  rest.on('rest-service/newenergy/dnpxs', { getTourItems: () => ({ defaultTourDevs: checkItemGroups }) });
};
