import { table } from '~/core/ticket/model/rows';
import type { TicketKind } from '~/core/ticket/model/TicketKind';
import { contentOf } from '~/services/safe-production/kinds/common';
import { safetyMeasures } from '~/services/safe-production/kinds/tables';

import { ofSubstationService, WorkDemandType } from './services';
import { stationSteps } from './stationSteps';
import { recordings } from './switching';
import { notesOf, periodsOf } from './tables';

export const stationPeriods = periodsOf({
  route: 'WorkDemandPeriodEditSafeProductionStandard',
  service: { of: 'Mrksg', needsList: true },
  wordless: true,
});

export const stationFirst: TicketKind = {
  kind: WorkDemandType.STATION_FIRST,
  route: 'TransformSubstationFirstStandard',
  ...ofSubstationService('bdyzgzp'),
  period: 'jhgz',
  card: { about: ['substation_name', 'dev_name'], nobody: '' },
  isSaveAttachment: '1',
  constants: { type_name: '变电站第一种' },
  tabs: [contentOf('substation'), { title: '安全措施', rows: [table(safetyMeasures)], editedAt: 'xk' }],
  steps: stationSteps({ attachments: recordings(), notes: notesOf(), periods: stationPeriods }),
};
