/*
 * Answers for the communication terminals under the user's organisation: the share online, the
 * list, the details of one and the devices bound to it. The list and the rate start from
 * `terminalsOf`, the other two from `askedTerminal`, which refuses a device of another class.
 * Status and last reading both follow from the state of the link.
 */
import { refuse, type Call } from '../../answer';
import { entity, list, micro } from '../../micro';
import { FIRST_DAY, formatTime } from '../../world/clock';
import { childrenOf, deviceUnder, equipmentOf, type Equipment } from '../../world/equipment';
import { isOnline, lostLinkAt } from '../../world/plant/links';
import { factoryIdOf, normalRateOf, orgNameOf, PD_MANAGEMENT } from './enterprises';

const IOT = 'elm-microservice-business/elm/iot';

const PROTOCOL = 'Q/GDW 376.1';

const terminalsOf = ({ user }: Call) => equipmentOf(user.orgNo, 'COMMTERM');

function askedTerminal({ user, number }: Call) {
  const device = deviceUnder(user.orgNo, number('id'));
  return device?.className === 'COMMTERM' ? device : refuse('终端不存在或无权查看');
}

const statusOf = (terminal: Equipment) => (isOnline(terminal) ? '正常' : '离线');

/** None for one that has never reported. */
function lastReadTimeOf(terminal: Equipment) {
  // A terminal whose link is up has just been read; otherwise the last reading is the moment the
  // link was lost. A loss that goes back to `FIRST_DAY` means there was never a reading.
  const time = lostLinkAt(terminal, Date.now())?.from ?? Date.now();
  return time > FIRST_DAY ? `${formatTime(time)}.0` : null;
}

const listRecord = (terminal: Equipment) => ({
  devId: String(terminal.id),
  devName: terminal.name,
  protocol: PROTOCOL,
  lastReadTime: lastReadTimeOf(terminal),
  status: statusOf(terminal),
  subburoName: orgNameOf(terminal),
  factoryId: factoryIdOf(terminal),
});

/**
 * Without an `identifier` the serial number is made from the id: 57 gives "DCU57".
 */
const detailRecord = (terminal: Equipment) => ({
  id: terminal.id,
  name: terminal.name,
  serialNumber: terminal.identifier ?? `DCU${terminal.id}`,
  xhName: 'KV-DC200',
  subburoNo: terminal.orgNo,
  subburoName: orgNameOf(terminal),
  enable: '1',
  statusName: statusOf(terminal),
  macName: '集中器',
  channelName: '4G专网',
  commAddress: String(terminal.id),
  sourceAddr: '1',
  protocolParamTypeName: PROTOCOL,
  ct: 1,
  pt: 1,
  lastReadTime: lastReadTimeOf(terminal),
});

const bindingRecord = ({ id, name, className }: Equipment) => ({
  id: String(id),
  name,
  className,
  classDesc: className === 'COMMMETER' ? '电表' : '采集设备',
});

export default () => {
  // The arrow keeps the index that `filter` passes along from reaching `isOnline` as a second
  // argument.
  micro.post(`${PD_MANAGEMENT}/dcu/getOnlineRate`, call => entity(normalRateOf(terminalsOf(call), terminal => isOnline(terminal))));
  micro.post(`${PD_MANAGEMENT}/dcu/getDcuList`, call => list(terminalsOf(call).map(listRecord)));
  micro.get(`${IOT}/get`, call => entity(detailRecord(askedTerminal(call))));
  // Direct children only; what hangs below them is not listed.
  micro.get(`${IOT}/business-device/list`, call => list(childrenOf(askedTerminal(call).id).map(bindingRecord)));
};
