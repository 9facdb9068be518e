import type { Tab } from '~/core/workflow/WorkflowKind';

import { RepairTaskStatus } from './records';

const { GZSL, GZQX, GZGD } = RepairTaskStatus;

/** Those of an order that is not finished. */
export const steps = [
  { step: GZSL, title: '故障受理' },
  { step: GZQX, title: '故障抢修' },
  { step: GZGD, title: '故障归档' },
] as const;

/** A tab for each step. Both kinds of repair order have the same, with rows of their own. */
export const stepTabs = <Values>(contents: Record<(typeof steps)[number]['step'], Tab<Values>['content']>): Tab<Values>[] =>
  steps.map(({ step, title }, at) => ({ key: `step${at}`, title, step, content: contents[step] }));
