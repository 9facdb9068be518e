/*
 * Defines three flows over equipment faults: repair orders, those of PV stations, and records of
 * alarms dealt with. Both kinds of order share one table of steps, which leads from gzsl through
 * gzqx and gzgd to end, and whose names the people of a step. All three flows find their
 * organisation through the unit's factoryId, and derive works out fields such as the names of
 * codes. A fault record has a single step of its own, without a next.
 */
import { refuse } from '../../answer';
import { nameOfCode } from '../codes';
import { equipment } from '../equipment';
import { chainTo, findUser, orgs, OrgType, users, UserState } from '../organisations';
import { placeOf } from '../places';
import { seedFaultRecords, seedPVRepairs, seedRepairs } from '../repairSeeds';
import { defineFlow, type Step } from '../workflows';

type Texts<Names extends string> = Partial<Record<Names, string>>;

type Unit = Texts<'taskNo' | 'factoryId' | 'factoryName' | 'address' | 'telephone'>;

/** What the two kinds of repair order spell alike. */
// prettier-ignore
export type Order = Unit & Texts<
  'fzrId' | 'fzrName' | 'fzrPhone' | 'slrId' | 'slrName' | 'slTime' | 'arriveTime' | 'debugTime' | 'gdrId' | 'gdrName' | 'gdTime'
>;

// prettier-ignore
export type Repair = Order & Texts<
  | 'businesssource' | 'businesssourceName' | 'contactname' | 'urgencylevel' | 'urgencylevelName' | 'faultphenomenon' | 'repairdeptNo'
  | 'repairdeptName' | 'recoverpowerTime' | 'repairrecord' | 'repairmanName' | 'sfpj' | 'starLevel' | 'evaluateResult'
> & Partial<Record<'latitude' | 'longitude' | 'fzrLatitude' | 'fzrLongitude', number> & Record<'attachUrl' | 'gzqxAttachUrl', string[]>>;

export type Attachment = Record<'uuid' | 'attachUrl' | 'fileName' | 'createTime', string>;

// prettier-ignore
export type PVRepair = Order & Texts<
  | 'businessModel' | 'businessSource' | 'contactName' | 'urgencyLevel' | 'faultPhenomenon' | 'repairDeptNo' | 'repairDeptName'
  | 'recoverPowerTime' | 'repairRecord' | 'repairManId' | 'repairManName' | 'subburoNo' | 'createId' | 'createTime'
> & { attachmentList?: Attachment[] };

export type FaultRecord = Unit &
  Texts<'contactname' | 'clResult' | 'clResultName' | 'clTime' | 'clrId' | 'clrName' | 'clrPhone' | 'conditionState'>;

/** The business source of what customers report themselves. */
export const REPORTED = '10';

/** The unit is a customer's station, or its PV station. */
export const orgOfUnit = ({ factoryId }: Unit) => equipment().get(Number(factoryId))?.orgNo;

/**
 * A user or organisation that is not found has no orgType, which also differs from consumer, so an
 * unknown number counts as staff.
 */
const isStaff = (userNo: string) => orgs.get(findUser(userNo)?.orgNo ?? '')?.orgType !== OrgType.consumer;

/** The crews and control rooms of the unit's branch and of the head office. */
function dispatchersOf(record: Unit) {
  const above = chainTo(orgOfUnit(record) ?? '').map(({ orgNo }) => orgNo);
  // All three conditions must hold. The pattern may match anywhere in the department's name, so
  // 监控中心 qualifies.
  return [...users.values()]
    .filter(({ orgNo, deptName, userState }) => above.includes(orgNo) && /运维|抢修|监控/.test(deptName) && userState === UserState.valid)
    .map(({ userNo }) => userNo);
}

const steps: Record<string, Step<Order>> = {
  gzsl: {
    name: '故障受理',
    // Once slrId is set, the step belongs to that person instead of all dispatchers. The author
    // stays on the list only as staff; for a customer's own report the last entry is undefined.
    whose: (order, { author }) => [...(order.slrId ? [order.slrId] : dispatchersOf(order)), isStaff(author) ? author : undefined],
    // Both people must be chosen before the repair starts, because gzqx belongs to fzrId alone and
    // gzgd to slrId alone. With neither set, the refusal asks for 受理人 first.
    next({ fzrId, slrId }) {
      if (!slrId) refuse('请选择受理人');
      return fzrId ? 'gzqx' : refuse('请选择负责人');
    },
  },
  gzqx: { name: '故障抢修', whose: ({ fzrId }) => [fzrId], next: () => 'gzgd' },
  gzgd: { name: '故障归档', whose: ({ slrId }) => [slrId], next: () => 'end' },
  end: { name: '完成' },
};

export const repairs = defineFlow<Repair>({
  code: 'REPAIR_LC',
  title: '抢修工单',
  prefix: 'BX',
  numberField: 'taskNo',
  messageKind: 'repair',
  steps,
  orgOf: orgOfUnit,
  derive(order) {
    const orgNo = orgOfUnit(order);
    // The place of the unit's organisation wins over coordinates that came with the order; those
    // count only when no organisation is found.
    const { latitude, longitude } = orgNo ? placeOf(orgNo) : order;
    // sfpj is added only for source '10': a starLevel of '5' gives 已评价, an empty one 未评价. For
    // other sources the spread of false adds no key.
    return {
      latitude,
      longitude,
      businesssourceName: nameOfCode('QXGL_YWLY', order.businesssource),
      urgencylevelName: nameOfCode('QXGL_JJCD', order.urgencylevel),
      repairmanName: order.fzrName,
      ...(order.businesssource === REPORTED && { sfpj: order.starLevel ? '已评价' : '未评价' }),
    };
  },
  task: ({ faultphenomenon: content, factoryName, address, latitude, longitude }) => ({
    content,
    factoryName,
    address,
    latitude,
    longitude,
  }),
  seed: seedRepairs,
});

/** Those of the PV stations, for both generations of screens. They have no part in the to-do list. */
export const pvRepairs = defineFlow<PVRepair>({
  code: 'PVREPAIR_LC',
  title: '抢修工单',
  prefix: 'GFBX',
  numberField: 'taskNo',
  steps,
  orgOf: orgOfUnit,
  derive: order => ({ businessModel: '20', subburoNo: orgOfUnit(order) }),
  seed: seedPVRepairs,
});

/** How an alarm was dealt with. Such a record never moves on. */
export const faultRecords = defineFlow<FaultRecord>({
  code: 'FAULT_RECORD',
  title: '故障记录',
  prefix: 'GZ',
  numberField: 'taskNo',
  steps: { kept: { name: '已记录', whose: (record, { author }) => [author, record.clrId, ...dispatchersOf(record)] } },
  orgOf: orgOfUnit,
  derive: ({ clResult }) => ({ clResultName: nameOfCode('QXGL_CLJG', clResult) }),
  seed: seedFaultRecords,
});

export default [repairs, pvRepairs, faultRecords];
