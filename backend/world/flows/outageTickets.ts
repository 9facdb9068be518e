/*
 * Defines the flow of the outage ticket. The steps between start and end are built from
 * `stepRows`, so a row added there becomes a step here, named by `titleOf`.
 */
import { mapValues } from 'es-toolkit';

import { textOf } from '~/core/ticket/model/names';
import { Status } from '~/services/power-start-stop/kinds/powerStartStop';
import { stepRows } from '~/services/power-start-stop/kinds/stepRows';

import { depts } from '../organisations';
import { nextStatusOf, titleOf, type Outage } from '../tickets/outageRoad';
import { seedOutages } from '../tickets/seedOutages';
import { defineFlow, type Step } from '../workflows';

/**
 * Shared by all steps but the last: the record's `lcclrId` names the handler, whatever the step,
 * and `nextStatusOf` decides the way on.
 */
const underWay: Omit<Step<Outage>, 'name'> = { whose: ({ lcclrId }) => [textOf(lcclrId)], next: nextStatusOf };

export const outageTickets = defineFlow<Outage>({
  code: 'PDM_TSDGZP_LC',
  title: '停送电工作票',
  prefix: 'TSD',
  numberField: 'taskNo',
  messageKind: 'pdm_tsdgzp',
  steps: {
    [Status.Start]: { ...underWay, name: '拟票', quiet: true },
    ...mapValues(stepRows, (_, step) => ({ ...underWay, name: titleOf(step) })),
    [Status.End]: { name: '已结束' },
  },
  orgOf: ({ jxdwId }) => depts.get(textOf(jxdwId))?.orgNo,
  task: ({ jxnr, jxdwName }) => ({ content: textOf(jxnr), factoryName: textOf(jxdwName) }),
  seed: seedOutages,
});

export default outageTickets;
