/*
 * Keeps the meter records of the archive: lists and finds meters, files, changes and removes them,
 * and gives the rooms, cabinets, channels and concentrators to choose from. Creating and updating
 * share askedFields, where the model is settled first, because it decides what the meter hangs on
 * and how long its code must be. recordOf goes the other way and turns a filed meter into the
 * fields of a reply.
 */
import { z } from 'zod';

import { refuse, type Call } from '../../answer';
import { thisSecond } from '../../world/clock';
import { addEquipment, changeEquipment, equipment, removeEquipment, type Equipment } from '../../world/equipment';
import { cabinetsIn, channels, findByCode, isDirect, modelIdOfCode, modelOf, roomOf } from '../../world/meterArchive';
import { askedCode, askedDevice, askedDevices, scanAndFile, whereabouts } from './asked';

function modelFields(modelId?: string) {
  const model = modelOf('METERMODEL', modelId);
  return { metermodelId: model?.value, metermodel: model?.name };
}

function recordOf(meter: Equipment) {
  const { modelId, cabinetId = 0, channelId, ct, pt } = meter.filing ?? {};
  const [cabinet, above] = [equipment().get(cabinetId), equipment().get(meter.parentId ?? 0)];
  // The parent may also be the room itself, and then the reply names no concentrator.
  const dcu = above?.className === 'COMMTERM' ? above : undefined;
  return {
    meterid: String(meter.id),
    meteraddr: meter.identifier ?? '',
    metername: meter.name,
    ...whereabouts(meter),
    ...modelFields(modelId),
    pg: cabinet?.id.toString(),
    pgName: cabinet?.name,
    td: channelId,
    tdName: channels.find(({ id }) => id === channelId)?.name,
    dcuid: dcu?.id.toString(),
    dcuname: dcu?.name,
    ct: ct?.toString(),
    pt: pt?.toString(),
  };
}

/**
 * Text is converted first, so "200" passes as 200, while "0", "-5", "1.5" and an empty text fail.
 */
const Ratio = z.coerce.number().int().positive();

/** It hangs on its concentrator, or without one stands in its room. */
function askedFields(call: Call, room: Equipment, own?: Equipment) {
  const { text, read, args } = call;
  const modelId = modelOf('METERMODEL', text('metermodelId'))?.value ?? refuse('表计类型不存在');
  const parent = isDirect(modelId) ? room : askedDevice(call, 'dcuid', 'COMMTERM');
  // Both may lie within the caller's reach and still belong to two customers. The meter takes its
  // customer from the room, so the concentrator has to agree.
  if (parent.orgNo !== room.orgNo) refuse('DCU与配电室不属于同一用户');
  // The cabinet may be left out, but one that is given must stand in this very room.
  const cabinet = args.pg ? (cabinetsIn(room.id).find(({ id }) => String(id) === text('pg')) ?? refuse('屏柜不在该配电室')) : undefined;
  const channel = channels.find(({ id }) => id === text('td')) ?? refuse('通道不存在');
  // A direct meter needs a code of 14 characters, one behind a concentrator 12. Both ratios must
  // pass `Ratio`.
  return {
    name: text('metername'),
    identifier: askedCode(call, 'meteraddr', isDirect(modelId) ? 14 : 12, own),
    parentId: parent.id,
    filing: { modelId, roomId: room.id, cabinetId: cabinet?.id, channelId: channel.id, ...read({ ct: Ratio, pt: Ratio }) },
  };
}

function update(call: Call) {
  const meter = askedDevice(call, 'meterid', 'COMMMETER');
  // The room comes from the meter as it is filed and not from the request, so an update cannot
  // choose another room. Passing the meter as `own` lets it keep its code.
  const { parentId, ...changes } = askedFields(call, roomOf(meter) ?? refuse('表计不在任何配电室'), meter);
  changeEquipment(meter.id, changes);
  // Name, code and filing are changed in place by now. Only another parent, as when a direct model
  // gives way to one behind a concentrator, goes on to the steps below.
  if (parentId === meter.parentId) return;
  removeEquipment(meter.id);
  addEquipment({ ...meter, parentId });
}

const RELATED = 1;

function list(call: Call) {
  const { devices, labelOf } = askedDevices(call, 'orgNo', 'COMMMETER');
  // Two booleans are compared: status 1 keeps the meters that watch a device, and any other number
  // keeps those that watch none.
  const meters = devices.filter(({ watches }) => (watches !== undefined) === (call.number('status') === RELATED));
  meters.sort((one, other) => one.orgNo.localeCompare(other.orgNo));
  return { data: meters.map(meter => ({ meterid: String(meter.id), meteraddr: meter.identifier, name: labelOf(meter) })) };
}

/** The meter or concentrator that carries the code of a label. */
function filedUnder({ text }: Call) {
  const device = findByCode(text('identifier'));
  return { ids: device ? [{ id: device.id, name: device.name, className: device.className }] : [] };
}

export default () =>
  scanAndFile({
    queryMeterList: list,
    queryMeterByIdentifier: filedUnder,
    queryCreatedMeterInfo: call => recordOf(askedDevice(call, 'meterid', 'COMMMETER')),
    queryMeterInfo: ({ text }) => ({ meteraddr: text('meteraddr'), ...modelFields(modelIdOfCode(text('meteraddr'))) }),
    createMeterInfo(call) {
      const room = askedDevice(call, 'pds', 'SwitchRoom');
      addEquipment({ ...askedFields(call, room), className: 'COMMMETER', orgNo: room.orgNo, since: thisSecond() });
    },
    updateMeterInfo: update,
    removeMeterInfo(call) {
      const { id, watches } = askedDevice(call, 'meterId', 'COMMMETER');
      // The relation has to be dissolved first, through delMeterInfo among the relations.
      if (watches !== undefined) refuse('该表计已关联设备，请先解除关联');
      removeEquipment(id);
    },

    queryPds(call) {
      const { devices, labelOf } = askedDevices(call, 'subburo', 'SwitchRoom');
      return { pds: devices.map(room => ({ key: String(room.id), value: labelOf(room) })) };
    },
    queryScreen: call => ({
      result: cabinetsIn(askedDevice(call, 'pds', 'SwitchRoom').id).map(({ id, name }) => ({ id: String(id), name })),
    }),
    conditions(call) {
      // The channels are one fixed list for everybody, so no organisation is asked for. Any other
      // type is answered with concentrators.
      if (call.text('type') === 'CHANNEL') return { result: channels };
      const { devices, labelOf } = askedDevices(call, 'subburo', 'COMMTERM');
      return { result: devices.map(dcu => ({ id: String(dcu.id), name: labelOf(dcu) })) };
    },
  });
