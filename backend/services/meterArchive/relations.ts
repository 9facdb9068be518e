/*
 * Ties a meter to the device it watches, unties it, and lists the devices on offer. The tie is the
 * meter's `watches` field, which holds the device's id and is undefined while the meter is free.
 * Listing and tying both build on offeredTo, so a meter can be tied only to what its own
 * customer's cabinets offer.
 */
import { refuse, type Call } from '../../answer';
import { changeEquipment, deviceUnder, equipment, equipmentOf, fedFrom, type Equipment } from '../../world/equipment';
import { findByCode } from '../../world/meterArchive';
import { askedDevice, scanAndFile } from './asked';

const askedMeter = (call: Call) => askedDevice(call, 'meterId', 'COMMMETER');

/**
 * Concentrators carry codes too, so the class is checked after the lookup.
 */
function meterOfCode({ user, text }: Call) {
  const meter = deviceUnder(user.orgNo, findByCode(text('meteraddr'))?.id ?? 0);
  return meter?.className === 'COMMMETER' ? meter : refuse('表计不存在或无权操作');
}

/** Each cabinet of the meter's customer, with what it stands for and with what that feeds. A transformer has a cabinet of its own. */
const offeredTo = ({ orgNo }: Equipment) =>
  equipmentOf(orgNo, 'SCREEN').map(({ name, watches = 0 }) => ({
    name,
    groups: [[equipment().get(watches) ?? []].flat(), fedFrom(watches).filter(({ className }) => className !== 'PowerTransformer')],
  }));

const [ALL, RELATED] = [0, 1];

function devices(call: Call) {
  const meter = call.args.meterId ? askedMeter(call) : meterOfCode(call);
  const filter = call.number('isRelated');
  // With a meter that watches device 7, filter 0 passes every device, 1 passes only device 7, and
  // any other number passes all but device 7.
  const passes = ({ id }: Equipment) => filter === ALL || (id === meter.watches) === (filter === RELATED);
  const entriesOf = (group: Equipment[]) => group.filter(passes).map(({ id, name }) => ({ id: String(id), name }));
  // Groups left empty by the filter are dropped here, and cabinets without any group in the reply
  // below.
  const screens = offeredTo(meter).map(({ name, groups }) => ({ name, data: groups.map(entriesOf).filter(group => group.length) }));
  return {
    meterId: String(meter.id),
    meteraddr: meter.identifier,
    model: meter.filing?.modelId,
    screens: screens.filter(({ data }) => data.length),
  };
}

export default () =>
  scanAndFile({
    queryRelationDevice: devices,
    createRelation(call) {
      const meter = askedMeter(call);
      const offered = offeredTo(meter).flatMap(({ groups }) => groups.flat());
      const device = offered.find(({ id }) => String(id) === String(call.args.devId)) ?? refuse('请选择要关联的设备');
      // A meter watches one device at a time, so a new tie never silently replaces an old one.
      if (meter.watches !== undefined) refuse('该表计已关联设备，请先解除关联');
      changeEquipment(meter.id, { watches: device.id, capacity: device.capacity });
    },
    delMeterInfo(call) {
      const { id, watches } = askedMeter(call);
      // The caller must name the device it means to untie. A free meter is refused as well, since
      // undefined equals no number.
      if (watches !== call.number('devId')) refuse('该表计未关联此设备');
      changeEquipment(id, { watches: undefined });
    },
  });
