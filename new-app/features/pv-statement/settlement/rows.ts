import { sumOf } from '~/core/figure/arithmetic';

import type { MeasurePointSettlementReport, PVSettlement, SettlementSheet } from '../records';

/** In a customer's list, a statement names the agent that settled it. */
export type Statement = SettlementSheet & { agent?: { orgNo: string; orgName: string } };

export type Report = Omit<MeasurePointSettlementReport, 'settlementList'> & { settlementList?: Statement[] | null };

export type SettlementListRow =
  | { kind: 'org'; name: string; value: number | undefined }
  | { kind: 'account'; name: string }
  | { kind: 'item'; key: string; data: Report };

/**
 * In the order in which a record keeps its keys: whole numbers ascending, then all others as they were met.
 * It has no prototype, since the keys are the server's.
 */
export function groupsOf<Item>(items: readonly Item[], keyOf: (item: Item) => string) {
  const groups: Record<string, [Item, ...Item[]]> = Object.create(null);
  for (const item of items) {
    const group = groups[keyOf(item)];
    if (group) group.push(item);
    else groups[keyOf(item)] = [item];
  }
  return Object.values(groups);
}

export const reportsOf = (record: PVSettlement) => record.measurePointSettlementDetailReportList ?? [];

/** An operator's list: each station with its sum, then its records as they came. */
export const stationRows = (records: readonly PVSettlement[], focus?: string): SettlementListRow[] =>
  groupsOf(recordsOf(records, focus), ({ orgNo }) => orgNo).flatMap(own => {
    const fees = own
      .flatMap(reportsOf)
      .flatMap(({ settlementList }) => settlementList ?? [])
      .flatMap(({ settlementDetailDataList }) => settlementDetailDataList ?? []);
    return [
      { kind: 'org', name: own.findLast(({ orgName }) => orgName)?.orgName ?? '', value: sumOf(fees.map(row => row.outFeeTotal)) },
      ...own.flatMap((record, at): SettlementListRow[] => [
        { kind: 'account', name: record.hh },
        ...reportsOf(record).map((data, place) => ({ kind: 'item' as const, key: `${record.orgNo} ${at} ${place}`, data })),
      ]),
    ];
  });

/** Those of one station, or all. */
export const recordsOf = (records: readonly PVSettlement[], focus?: string) => records.filter(({ orgNo }) => !focus || orgNo === focus);

const signedReportsOf = (record: PVSettlement) =>
  reportsOf(record).map(report => ({
    ...report,
    settlementList: (report.settlementList ?? []).map(sheet => ({ ...sheet, agent: { orgNo: record.buro, orgName: record.buroName } })),
  }));

/** A customer's list: each account's metering points, with the statements of one agent or of all. What has none is left out. */
export const accountRows = (records: readonly PVSettlement[], agentNo?: string): SettlementListRow[] =>
  groupsOf(records, ({ hh }) => hh).flatMap((own): SettlementListRow[] => {
    const { hh } = own[0];
    const items = groupsOf(own.flatMap(signedReportsOf), ({ measurePointId }) => measurePointId).flatMap(reports => {
      const settlementList = reports.flatMap(report => report.settlementList).filter(({ agent }) => !agentNo || agent.orgNo === agentNo);
      const key = `${hh} ${reports[0].measurePointId} ${agentNo ?? ''}`;
      return settlementList.length ? [{ kind: 'item' as const, key, data: { ...reports[0], settlementList } }] : [];
    });
    return items.length ? [{ kind: 'account', name: hh }, ...items] : [];
  });

/** In the order in which they first occur, each by its last name. */
export function agentsOf(records: readonly PVSettlement[]) {
  const names = new Map(records.filter(({ buro, buroName }) => buro && buroName).map(({ buro, buroName }) => [buro, buroName]));
  return [...names].map(([orgNo, orgName]) => ({ orgNo, orgName }));
}
