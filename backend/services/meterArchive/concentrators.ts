/*
 * Answers the archive's calls about concentrators: the list by room, a single record, and filing,
 * changing and removing one. Each call first turns the number it was given into a device or
 * organisation within the caller's reach, so a refusal there comes before any write. Creating and
 * changing share askedFields, which checks the code and the model.
 */
import { refuse, type Call } from '../../answer';
import { thisSecond } from '../../world/clock';
import { addEquipment, changeEquipment, childrenOf, removeEquipment, type Equipment } from '../../world/equipment';
import { modelOf, roomOf } from '../../world/meterArchive';
import { askedCode, askedDevice, askedDevices, scanAndFile, whereabouts } from './asked';

const entryOf = ({ id, name, identifier }: Equipment) => ({ dcuid: String(id), dcuname: name, dcuaddr: identifier });

function listByRoom(call: Call) {
  const { devices, labelOf } = askedDevices(call, 'subburo', 'COMMTERM');
  // A concentrator without a room drops out here, since flatMap swallows the empty array. The Set
  // compares rooms by identity, as the grouping below does, and the sort keeps the rooms of one
  // customer together.
  const rooms = [...new Set(devices.flatMap(dcu => roomOf(dcu) ?? []))].sort((one, other) => one.orgNo.localeCompare(other.orgNo));
  return { dcuList: rooms.map(room => ({ pds: labelOf(room), dcus: [devices.filter(dcu => roomOf(dcu) === room).map(entryOf)] })) };
}

/**
 * `own` is the concentrator being changed, so that sending its present code again does not count
 * as a duplicate.
 */
const askedFields = (call: Call, own?: Equipment) => ({
  name: call.text('dcuname'),
  identifier: askedCode(call, 'dcuaddr', 12, own),
  filing: { modelId: modelOf('ZDXH', call.text('zdxhId'))?.value ?? refuse('DCU型号不存在') },
});

const askedDcu = (call: Call) => askedDevice(call, 'dcuid', 'COMMTERM');

export default () =>
  scanAndFile({
    queryDcuList: listByRoom,
    queryDcuById(call) {
      const dcu = askedDcu(call);
      const model = modelOf('ZDXH', dcu.filing?.modelId);
      return { ...entryOf(dcu), ...whereabouts(dcu), zdxhId: model?.value, zdxh: model?.name };
    },
    createDcu(call) {
      const { id, orgNo } = askedDevice(call, 'pds', 'SwitchRoom');
      addEquipment({ ...askedFields(call), className: 'COMMTERM', orgNo, parentId: id, since: thisSecond() });
    },
    updateDcu(call) {
      const dcu = askedDcu(call);
      changeEquipment(dcu.id, askedFields(call, dcu));
    },
    removeDcu(call) {
      const { id } = askedDcu(call);
      // Meters name their concentrator as `parentId`, so it may go only once none hang on it.
      if (childrenOf(id).length) refuse('该DCU下还有表计，不能删除');
      removeEquipment(id);
    },
  });
