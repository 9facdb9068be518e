/*
 * Answers the request for settlement statements. The asked stations and month go to `settle`, and
 * the points that come back are turned into one flat list of records. On the way down a point is
 * split by agent, an agent's share by sheet, and a sheet by fee line, with ids and amounts
 * formatted at each step.
 */
import { groupBy } from 'es-toolkit';

import { list, micro } from '../../micro';
import { orgs, TOP_ORG } from '../../world/organisations';
import { sliceAt } from '../../world/periods';
import { settle, totalOf, type PointMonth } from '../../world/settlement';
import { owedFor, worthOf, type Sheet } from '../../world/settlementSheets';
import { askedMonth, askedStations } from './asked';
import { codesOf, statementIdOf, stationOf, yuan, yuanText } from './replies';

function rowsOf({ groups, fees }: Sheet) {
  // The two extra fields are tested against undefined, so a discharge of 0 still brings them
  // along.
  const rows = groups.flatMap(group =>
    group.rows.map(({ name, quantity, price, discharged }) => ({
      customRow: group.key,
      itemName: group.title,
      billingType: name,
      outBillingQuantity: String(quantity),
      outElePriceStandard: String(price),
      outShareRatio: group.share ?? 0,
      outFee: yuan(worthOf(discharged ?? quantity, price)),
      outFeeItemTotal: yuanText(owedFor(group)),
      ...(discharged !== undefined && { billingQuantity: String(discharged), fee: yuan(worthOf(quantity, price)) }),
    })),
  );
  // The sheet's total stands on the first row alone and the others carry null, so adding up the
  // column counts it once: three rows give total, null, null.
  return rows.map((row, at) => ({ ...row, outFeeTotal: at ? null : yuan(totalOf(fees)) }));
}

/** Of the latest month, the head office has pushed nothing yet, and the branches not all. */
function pushStateOf({ point, month }: PointMonth, agentNo: string) {
  // A month's `to` is the start of the next one, so in the middle of June this holds for May.
  const isLatest = month.to === sliceAt('month', Date.now()).from;
  const waits = isLatest && (agentNo === TOP_ORG || point.orgNo.endsWith('7'));
  return waits ? { status: '20', statusName: '待推送' } : { status: '30', statusName: '已推送' };
}

/** One for each agent that settles something at the point. */
function recordsOf(settled: PointMonth) {
  const { point, month } = settled;
  const branchNo = orgs.get(point.orgNo)?.parentNo ?? TOP_ORG;
  // Storage sheets belong to the head office, the others to the branch above the point's
  // organisation.
  const byAgent = groupBy(settled.sheets, ({ isStorage }) => (isStorage ? TOP_ORG : branchNo));
  // This list fixes the order, the branch before the head office. The filter drops an agent
  // without sheets, so a point without storage gives no record for the head office.
  return [branchNo, TOP_ORG]
    .filter(agentNo => byAgent[agentNo])
    .map(agentNo => ({
      uuid: `${statementIdOf(settled)}-${agentNo}`,
      settlementMonth: month.label,
      ...stationOf(settled),
      buro: agentNo,
      buroName: orgs.get(agentNo)?.orgName,
      hh: point.customerId,
      ...codesOf(settled),
      ...pushStateOf(settled, agentNo),
      measurePointSettlementDetailReportList: [
        {
          measurePointId: point.id,
          measurePointName: point.name,
          settlementList: byAgent[agentNo]?.map(sheet => ({
            type: sheet.type,
            typeName: sheet.title,
            no: `${statementIdOf(settled)}-${sheet.type}`,
            settlementDetailDataList: rowsOf(sheet),
          })),
        },
      ],
    }));
}

export default () => {
  micro.post('es-microservice-business/pvesl/v2/app/getFullInfoSettlementList', call =>
    list(settle(askedStations(call, 'filterOrgNo'), [askedMonth(call, 'settlementMonth')]).flatMap(recordsOf)),
  );
};
