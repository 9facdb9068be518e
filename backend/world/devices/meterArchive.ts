import { DAY, HOUR, startOfDay } from '../clock';
import { addEquipment, changeEquipment, equipment, type DeviceBlock, type Equipment } from '../equipment';
import { feedersOf } from '../machines';
import { cabinetsIn, roomOf, type Filing } from '../meterArchive';
import { orgs } from '../organisations';
import { addOpening, openingsOf } from '../plant/breakers';
import { standingOf } from '../prepaid/standings';

const codeOf = (prefix: string, { id }: Equipment) => prefix + String(id).padStart(8, '0');

const fileConcentrator = (dcu: Equipment, modelId: string) =>
  changeEquipment(dcu.id, { identifier: codeOf('3100', dcu), filing: { modelId } });

/** It stands in the cabinet of the transformer that feeds its bay, where its room has one. */
function fileMeter(meter: Equipment, prefix = '3200', own?: Partial<Filing>) {
  const bay = equipment().get(meter.watches ?? 0);
  const cabinets = cabinetsIn(roomOf(meter)?.id);
  const cabinet = cabinets.find(({ watches }) => watches === bay?.fedBy) ?? cabinets[0];
  const filing = {
    modelId: 'KRV3200',
    channelId: '3076401',
    cabinetId: cabinet?.id,
    ct: bay?.root ? 20 : 40,
    pt: bay?.root ? 100 : 1,
    ...own,
  };
  changeEquipment(meter.id, { identifier: codeOf(prefix, meter), filing });
}

/** A second concentrator, with a meter that checks another and two that wait for their feeders; and a meter that needs none. */
function extend(orgNo: string) {
  const last = feedersOf(orgNo).at(-1)?.bay;
  if (!last) return;
  const dcu = addEquipment({ name: '二期集中器', className: 'COMMTERM', orgNo, parentId: last.parentId });
  fileConcentrator(dcu, 'KRD2000');
  const add = (name: string, own?: Partial<Equipment>) => addEquipment({ name, className: 'COMMMETER', orgNo, parentId: dcu.id, ...own });
  const later = [add('校核电表', { watches: last.id, capacity: last.capacity }), add('备用电表一'), add('备用电表二')];
  for (const meter of later) fileMeter(meter, '3200', { channelId: '3076403' });
  fileMeter(add('门卫室电表', { parentId: last.parentId }), '330000', { modelId: 'KRV3300X', channelId: '3076405', ct: 1 });
}

/** Since yesterday morning, or since the breaker last closed. */
function cutOff(feeder: Equipment) {
  addOpening(feeder, Math.max(startOfDay() - DAY + 10 * HOUR, ...openingsOf(feeder).map(({ to }) => to)));
}

/** The codes and records of all meters and concentrators, and the tenants that are cut off. */
export default {
  firstId: 25_000_000,
  equip() {
    for (const device of equipment().values()) {
      if (device.className === 'COMMTERM') fileConcentrator(device, 'KRD1000');
      if (device.className === 'COMMMETER') fileMeter(device);
    }
    for (const orgNo of orgs.keys()) {
      if (orgNo.endsWith('01')) extend(orgNo);
      for (const [place, { bay }] of feedersOf(orgNo).entries()) if (standingOf(orgNo, place) === 'cutOff') cutOff(bay);
    }
  },
} satisfies DeviceBlock;
