import { table } from '../ticket/model/rows';
import type { TicketKind } from '../ticket/model/TicketKind';
import { namedAfter, PRE_PATH, WorkDemandType } from './common';
import { operationSteps } from './tables';

// The kinds that are listed and exported, but whose steps have no rows yet.

const qf = { title: '签发' };
const xk = { title: '许可' };
const zj = { title: '终结' };

/** Served by the gateway of the rest service; only the PDF comes from the service of the work tickets. */
function atGateway(word: string, short: string) {
  const { infix, statusPrefix } = namedAfter(word);
  const path = `/rest-service/QVZ/aqsc${short}`;
  const paths = {
    list: `${path}/query${infix}Info`,
    detail: `${path}/queryAqsc${short}Detail`,
    pdf: `${PRE_PATH}/dhgzp/download${infix}Pdf`,
  };
  return { manner: 'gateway', path, infix, statusPrefix, paths } as const;
}

export const flameFirst: TicketKind = {
  kind: WorkDemandType.FLAME_FIRST,
  route: 'FlameFirst',
  ...atGateway('dhyzgzp', 'Dhyz'),
  period: 'sqdh',
  steps: { qf, xk, zj },
};

export const flameSecond: TicketKind = {
  kind: WorkDemandType.FLAME_SECOND,
  route: 'FlameSecond',
  ...atGateway('dhezgzp', 'Dhez'),
  period: 'sqdh',
  steps: { qf, xk, zj },
};

export const sendWorker: TicketKind = {
  kind: WorkDemandType.SEND_WORKER,
  route: 'SendWorker',
  ...atGateway('pgdgzp', 'Pgd'),
  period: 'jh',
  steps: { qf, zj },
};

export const electricPowerRepair: TicketKind = {
  kind: WorkDemandType.ELECTRIC_POWER_REPAIR,
  route: 'ElectricPowerRepair',
  ...namedAfter('dlxlsgyjqxd'),
  period: 'qx',
  steps: { xk, zj },
};

export const operationDemand: TicketKind = {
  kind: '操作票',
  route: 'OperationDemand',
  ...namedAfter('czp', '/aqsc-czp-microservice-business/aqsc'),
  keys: 'camel',
  period: 'cz',
  tabs: [{ title: '操作步骤', rows: [table(operationSteps)], editedAt: 'zj' }],
  steps: { np: { title: '拟票' }, qf, xk, zj: { ...zj, ticked: { table: operationSteps, message: '请完成所有操作步骤' } } },
};
