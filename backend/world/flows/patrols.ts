/*
 * Defines the patrol flows of five business lines. Distribution patrols take a single step that
 * ends with a signature; the others go through review and archiving, where a rejection sends them
 * back to the walk. `wholeTask` completes a task's findings when it is read.
 */
import { refuse } from '../../answer';
import { equipment } from '../equipment';
import { missingFindings } from '../patrolFindings';
import type { Patrol, PatrolLine } from '../patrolRecords';
import { seedDistributionPatrols, seedReviewedPatrols } from '../patrolSeeds';
import { placeOf } from '../places';
import { defineFlow, type Filed, type Flow, type FlowKind, type Step } from '../workflows';

/**
 * Both step tables use this key and `FINISHED`, so the shared `walking` part and the ends agree
 * between them.
 */
export const WALKING = '1';
export const FINISHED = '4';
const FAILED = '0';

/**
 * The common part of the walking step; each table adds its name and its own `next`.
 */
const walking = { whose: ({ xsrId }: Patrol) => [xsrId], open: true };

const singleStep: Record<string, Step<Patrol>> = {
  [WALKING]: { name: '待巡视', ...walking, next: ({ fjQrr }) => (fjQrr ? FINISHED : refuse('巡视确认签字必签')) },
  [FINISHED]: { name: '已完成' },
};

/**
 * A task runs 0, 1, 2, 3, 4. Each `next` asks for the person of the following step before it lets
 * the task go.
 */
const reviewedSteps: Record<string, Step<Patrol>> = {
  // Drafts are the planning desk's: only a task that is new gets on from here.
  0: { name: '编制', next: ({ xsrId }) => (xsrId ? WALKING : refuse('请选择巡视人')) },
  [WALKING]: { name: '待巡视', ...walking, next: ({ shrId }) => (shrId ? '2' : refuse('请选择审核人')) },
  2: {
    name: '待审核',
    whose: ({ shrId }) => [shrId],
    anew: ['shjlFlag', 'shMemo'],
    // Rejection is tested first, so a task can be sent back to the walk without an archivist being
    // named.
    next: ({ shjlFlag, gdrId }) => (shjlFlag === FAILED ? WALKING : gdrId ? '3' : refuse('请选择归档人')),
  },
  3: {
    name: '待归档',
    whose: ({ gdrId }) => [gdrId],
    anew: ['gdjlFlag', 'gdMemo'],
    next: ({ gdjlFlag }) => (gdjlFlag === FAILED ? WALKING : FINISHED),
  },
  [FINISHED]: { name: '完结' },
};

/**
 * Here `factoryId` is an equipment id, and the organisation is that of the station.
 */
const ofStation = ({ factoryId }: Patrol) => equipment().get(Number(factoryId))?.orgNo;
/**
 * Here `factoryId` is already the organisation number.
 */
const ofUnit = ({ factoryId }: Patrol) => factoryId;

/**
 * `bz` stands in when there is no `tourContent`; missing parts leave no stray space.
 */
const task = ({ xsfwName, tourContent, bz, factoryName, address, latitude, longitude }: Patrol) => ({
  content: [xsfwName, tourContent ?? bz].filter(Boolean).join(' '),
  factoryName,
  address,
  latitude,
  longitude,
});

const common = { title: '巡视任务', numberField: 'taskNo' };

/**
 * `own` is where the lines differ: pv gives no message kind, and dn gives neither that nor a task.
 */
const reviewed = (
  line: Exclude<PatrolLine, 'distribution'>,
  own: Pick<FlowKind<Patrol>, 'code' | 'prefix' | 'orgOf' | 'task' | 'messageKind'>,
) => defineFlow<Patrol>({ ...common, ...own, steps: reviewedSteps, seed: add => seedReviewedPatrols(line, add) });

/** By business line. */
export const patrols: Record<PatrolLine, Flow<Patrol>> = {
  distribution: defineFlow<Patrol>({
    ...common,
    code: 'XSGL_LC',
    prefix: 'XS',
    steps: singleStep,
    orgOf: ofStation,
    derive: patrol => placeOf(ofStation(patrol) ?? ''),
    task,
    messageKind: 'patral',
    seed: seedDistributionPatrols,
  }),
  safeProduction: reviewed('safeProduction', { code: 'AQSCXS_LC', prefix: 'AQXS', orgOf: ofUnit, task, messageKind: 'aqscpatrol' }),
  standard: reviewed('standard', { code: 'PTMXS_LC', prefix: 'SCXS', orgOf: ofUnit, task, messageKind: 'ptmpatrol' }),
  pv: reviewed('pv', { code: 'PVXS_LC', prefix: 'PVXS', orgOf: ofUnit, task }),
  dn: reviewed('dn', { code: 'DNPXS_LC', prefix: 'DZXS', orgOf: ofStation }),
};

/** A task with its reports or its route. */
export function wholeTask(flow: Flow<Patrol>, filed: Filed<Patrol>) {
  // Amends the record only when something is missing, so reading a complete task writes nothing.
  const missing = missingFindings(filed.record);
  return missing ? flow.amend(filed, missing) : filed.record;
}

export default Object.values(patrols);
