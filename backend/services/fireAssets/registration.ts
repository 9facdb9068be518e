/*
 * Registers a new fire asset in a station the caller may use. The station, the meter's code and
 * the feeder are checked in turn, and a refusal at any of them means that no equipment is added.
 */
import { refuse, type Call } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { thisSecond } from '../../world/clock';
import { addEquipment, deviceUnder, equipment, equipmentOf } from '../../world/equipment';

/** The new asset watches a small circuit of its own, behind the station's first feeder. */
function register({ user, text, number, args }: Call) {
  const station = deviceUnder(user.orgNo, number('factoryStationId'));
  if (station?.className !== 'FactoryStation' || station.orgNo !== text('orgNo')) refuse('配电房不存在或无权操作');
  // Upper case comes before the comparison, so `ab12` and `AB12` count as the same meter. The
  // search covers all equipment, not just the caller's.
  const meterId = text('meterId').toUpperCase();
  if ([...equipment().values()].some(({ fire }) => fire?.meterId === meterId)) refuse('该表计编码已登记');
  const feeder = equipmentOf(station.orgNo, 'Bay').find(({ load }) => load) ?? refuse('该配电房没有出线');
  // Without a `dcuId` the meter's code also serves as source address.
  addEquipment({
    name: text('devName'),
    className: 'ElectricalFireWarningDeviceDtu',
    orgNo: station.orgNo,
    parentId: feeder.id,
    fedBy: feeder.id,
    load: 'continuous',
    capacity: 8,
    since: thisSecond(),
    fire: { devType: '10', sourceAddr: String(args.dcuId || meterId), meterId },
  });
}

export default () => {
  rest.post('rest-service/QVZ/pdops/CreateEleFireAsset', withStatus(register));
};
