import { RepairTaskStatus } from '~/services/repair/records';

import { StatisticsDateLimit } from './dateLimit';
import { completionGroup, periodGroup, select, stepGroup, stepsOf, valueOf, type Filter, type GroupKey } from './query/filter';

export interface RepairQueryParams {
  /** The orders come first unless it is given and is not "repair_task". */
  tab?: string;
  dateLimit?: StatisticsDateLimit;
  repairTaskFlow?: string;
  finished?: boolean;
}

const { GZSL, GZQX, GZGD, END } = RepairTaskStatus;

const RepairTaskFilter = [
  stepGroup({ [GZSL]: '受理', [GZQX]: '抢修', [GZGD]: '归档', [END]: '完成' }),
  periodGroup,
  { ...completionGroup, noneSelectd: true },
];

const DebugRecordFilter = [periodGroup, completionGroup];

const stepsWhen = (finished: boolean) => (finished ? [END] : [GZSL, GZQX, GZGD]);

/** The orders' completion is never sent: it stands for certain steps, and each of the two groups follows the other. */
export function onFilterValueChanged(key: GroupKey, filter: Filter) {
  if (key === 'flow') return select(filter, { finished: [true, false].filter(finished => stepsWhen(finished).join() === stepsOf(filter)) });
  const finished = valueOf(filter, 'finished');
  return key === 'finished' && finished !== undefined ? select(filter, { flow: stepsWhen(finished === true) }) : filter;
}

export const orderFilterOf = ({ dateLimit = StatisticsDateLimit.WEEK, repairTaskFlow, finished }: RepairQueryParams) =>
  onFilterValueChanged('finished', select(RepairTaskFilter, { dateLimit, flow: repairTaskFlow, finished }));

export const faultFilterOf = ({ dateLimit = StatisticsDateLimit.WEEK, finished = true }: RepairQueryParams) =>
  select(DebugRecordFilter, { dateLimit, finished });
