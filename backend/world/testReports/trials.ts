import { range } from 'es-toolkit';
import { randomUUID } from 'node:crypto';

import { DAY, formatTime } from '../clock';
import { demoTable } from '../demoTable';
import { equipment, wayTo } from '../equipment';
import { placeOf } from '../places';
import { seeded } from '../seeded';
import { testedDevices, testers } from './testers';
import { trialTypes } from './trialReadings';

/** A report on one of the five fixed forms. */
export interface Trial {
  orgNo: string;
  report: Record<string, unknown> & { uuid: string; trialNo: string };
}

/** The newest first. */
export const trials = demoTable<Trial[]>(() => [], seed);

/** Stores a report in place of `former`, or as a new one. `ownOrgNo` is whose it is when its device is none of the world's. */
export function fileTrial(fields: Record<string, unknown>, ownOrgNo: string, former?: Trial, at = Date.now()): void {
  const device = equipment().get(Number(fields.assetId));
  const orgNo = device?.orgNo ?? ownOrgNo;
  const { uuid = randomUUID(), trialNo = `SY${formatTime(at, 'YYYYMMDD')}${String(trials().length + 1).padStart(3, '0')}` } =
    former?.report ?? {};
  const address = [placeOf(orgNo).address, device && wayTo(device.id)[0]?.name].filter(Boolean).join(' ');
  const trial = { orgNo, report: { ...fields, uuid, trialNo, address } };
  if (former) Object.assign(former, trial);
  else trials().unshift(trial);
}

const SEEDED = 46;

function seed(): void {
  const chance = seeded(20262301);
  const crew = testers();
  const types = Object.entries(trialTypes).map(([trialType, type]) => ({
    trialType,
    ...type,
    // Arresters and relays stand in the incoming bay, and only its breaker is a vacuum one.
    devices: testedDevices(type.className).filter(({ className, name }) => className === 'PowerTransformer' || name.startsWith('10kV')),
  }));
  for (const nth of range(SEEDED).reverse()) {
    const { trialType, name, fault, readings, devices } = types[nth % types.length]!;
    const device = chance.pick(devices);
    const leader = chance.pick(crew);
    const member = chance.pick(crew.filter(other => other !== leader));
    const at = Date.now() - (1 + nth * 4) * DAY;
    const isSound = nth % 7 !== 3;
    const verdict = isSound
      ? { trialConclusion: '1', syjl: '各项数据符合规程要求，可以投入运行。' }
      : { trialConclusion: '0', syjl: fault };
    // prettier-ignore
    fileTrial({
      trialType, trialName: device.name + name, trialDate: formatTime(at, 'YYYY-MM-DD'), assetId: String(device.id), assetName: device.name,
      temp: String(chance.between(14, 28)), water: String(chance.between(45, 70)), wgjc: '外观清洁，无破损及放电痕迹。',
      bzrId: member.userNo, fzrId: leader.userNo, fzrName: leader.userName, fzrTelephone: leader.mobile,
      deptNo: leader.deptNo, deptName: leader.deptName, gzcyId: member.userNo, gzcyName: member.userName,
      ...readings(chance, device, isSound), ...(nth % 11 !== 1 && verdict),
    }, device.orgNo, undefined, at);
  }
}
