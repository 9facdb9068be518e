/*
 * Describes the life of a flaw once and builds from it a flow for each of the four business lines,
 * which differ in codes, messages and the meaning of their unit. A step's `whose` reads its
 * handlers from the record, and its `next` works out the following status from the results
 * entered. Where the next step needs a person, `to` refuses the move until one is named.
 */
import { refuse } from '../../answer';
import { equipment } from '../equipment';
import { seedFlaws, type Line } from '../flawSeeds';
import { placeOf } from '../places';
import { defineFlow, type FlowKind, type Step } from '../workflows';

// prettier-ignore
type Text =
  | 'factoryId' | 'factoryName' | 'assetType' | 'assetTypeName' | 'assetId' | 'assetName' | 'flawLevel' | 'flawLevelName' | 'qxxxms'
  | 'fxrname' | 'fxDate' | 'clqxDate' | 'tbDeptNo' | 'tbDeptName' | 'tbrId' | 'tbrName' | 'tbDate' | 'arrangeXqrId' | 'arrangeXqrName'
  | 'shFlag' | 'shFlagName' | 'bmshrId' | 'bmshrName' | 'bmshrPhone' | 'bmshjg' | 'bmshjgName' | 'shExplain'
  | 'sbFlag' | 'sbFlagName' | 'sbshrId' | 'sbshrName' | 'sbshrPhone' | 'ldshjg' | 'ldshjgName' | 'sbExplain'
  | 'xqqxAssetId' | 'xqqxAssetName' | 'xqqxReason' | 'xqTime' | 'xqjg' | 'xqjgName' | 'xqrId' | 'xqrName' | 'postYsrId' | 'postYsrName' | 'clqksm'
  | 'ysjr' | 'ysjrName' | 'ysrId' | 'ysrName' | 'ysTime' | 'ysqk' | 'flawNo' | 'address';

export type Flaw = Partial<Record<Text, string>> & { attachUrls?: string[]; latitude?: number; longitude?: number };

/**
 * The one result that sends a flaw back. The steps compare with it alone, so other values let the
 * flaw go on.
 */
const FAILED = '0';

/** A step that nobody has been named for would never end. */
const to = (status: string, person: string | undefined, role: string) => (person ? status : refuse(`请选择${role}`));
/**
 * Shared by the three ways into elimination: straight from the report, after review and after
 * escalation.
 */
const toElimination = (flaw: Flaw) => to('QXXQ', flaw.arrangeXqrId, '安排消缺人');

const steps: Record<string, Step<Flaw>> = {
  QXTB: {
    name: '待发送',
    whose: ({ tbrId }, { author }) => [author, tbrId],
    // Review is optional: without `shFlag` 'true' the flaw skips QXSH and goes straight to
    // elimination.
    next: flaw => (flaw.shFlag === 'true' ? to('QXSH', flaw.bmshrId, '审核人') : toElimination(flaw)),
  },
  QXSH: {
    name: '待审核',
    whose: ({ bmshrId }) => [bmshrId],
    anew: ['bmshjg', 'bmshjgName', 'shExplain'],
    next(flaw) {
      // Comes before the checks for people, so a rejected flaw can go back without a receiver or
      // worker.
      if (flaw.bmshjg === FAILED) return 'QXTB';
      return flaw.sbFlag === 'true' ? to('QXSB', flaw.sbshrId, '接收人') : toElimination(flaw);
    },
  },
  QXSB: {
    name: '待批复',
    whose: ({ sbshrId }) => [sbshrId],
    anew: ['ldshjg', 'ldshjgName', 'sbExplain'],
    next: flaw => (flaw.ldshjg === FAILED ? 'QXTB' : toElimination(flaw)),
  },
  QXXQ: {
    name: '待消缺',
    whose: ({ arrangeXqrId }) => [arrangeXqrId],
    anew: ['xqTime'],
    next: ({ postYsrId }) => to('QXYS', postYsrId, '提交验收人'),
  },
  QXYS: {
    name: '待验收',
    whose: ({ postYsrId }) => [postYsrId],
    anew: ['ysjr', 'ysjrName', 'ysrId', 'ysrName', 'ysTime', 'ysqk'],
    // A failed acceptance returns to elimination, not to the report, so the review isn't repeated.
    next: ({ ysjr }) => (ysjr === FAILED ? 'QXXQ' : 'END'),
  },
  END: { name: '已归档' },
};

/**
 * `orgOf` leads from the record's unit to an organisation number, by way of the equipment for
 * distribution and directly for the rest.
 */
function flawsOf(line: Line, names: Pick<FlowKind<Flaw>, 'code' | 'prefix' | 'messageKind'>) {
  // The unit of a distribution flaw is a customer's station; that of the others is an organisation.
  const orgOf = ({ factoryId }: Flaw) => (line === 'distribution' ? equipment().get(Number(factoryId))?.orgNo : factoryId);
  return defineFlow<Flaw>({
    ...names,
    title: '缺陷',
    numberField: 'flawNo',
    steps,
    orgOf,
    // Adds the place of the unit's organisation, or nothing if the unit leads to no organisation.
    derive(flaw) {
      const orgNo = orgOf(flaw);
      return orgNo ? placeOf(orgNo) : {};
    },
    task: ({ assetName, qxxxms, factoryName, address, latitude, longitude }) => ({
      content: [assetName, qxxxms].filter(Boolean).join(' '),
      factoryName,
      address,
      latitude,
      longitude,
    }),
    seed: add => seedFlaws(line, add),
  });
}

/** By business line. */
export const flaws = {
  distribution: flawsOf('distribution', { code: 'FLAW_LC', prefix: 'QX', messageKind: 'flaw' }),
  safeProduction: flawsOf('safeProduction', { code: 'AQSCFLAW_LC', prefix: 'AQQX', messageKind: 'aqsc_flaw' }),
  standard: flawsOf('standard', { code: 'SQSCFLAW_LC', prefix: 'SCQX', messageKind: 'ptm_flaw' }),
  pv: flawsOf('pv', { code: 'SQGFFLAW_LC', prefix: 'GFQX' }),
};

export default Object.values(flaws);
