import dayjs from 'dayjs';

import { queryOf } from '~/core/api/call';
import { queryPrincipalOrgs } from '~/core/people/queries';
import { queryClient } from '~/core/query/queryClient';

import type { BillParams, ChargeMeteringPoint } from './endpoints';
import type { FeeAnalysis, FeeOrg, FeeSelection } from './FeeAnalysis';

const FEE_APP_CODE = 'BM005';

/** Only organisations with this in their name are offered. */
const ORG_NAME_FILTER = 'Korvane';

/** The route's parameters. What they name and is not there gives way to the first of its level. */
export type Wanted = Partial<Record<'org' | 'house' | 'mete' | 'bay', string>>;

/** None unless the analysis goes bay by bay at this point. */
export const baysOf = (point: ChargeMeteringPoint | undefined, splitBy: FeeAnalysis['splitBy']) =>
  (splitBy && (point?.[splitBy] ?? 0) > 1 && point?.bayList) || [];

const namedOrFirst = <Item>(items: readonly Item[] | null | undefined, field: keyof Item, name?: string) =>
  items?.find(item => item[field] === name) ?? items?.[0];

async function findSelection(analysis: FeeAnalysis, orgs: readonly FeeOrg[], wanted: Wanted): Promise<FeeSelection | undefined> {
  const isWanted = ({ orgNo }: FeeOrg) => orgNo === wanted.org;
  for (const org of [...orgs.filter(isWanted), ...orgs.filter(other => !isWanted(other))]) {
    const customers = await queryClient.ensureQueryData(queryOf(analysis.customerList, org.orgNo));
    const customer = namedOrFirst(customers, analysis.houseField, wanted.house);
    const point = namedOrFirst(customer?.assetList, 'id', wanted.mete);
    if (!customer || (!point && analysis.accountWithoutPoint === 'tryNextOrg')) continue;
    const bay = namedOrFirst(baysOf(point, analysis.splitBy), 'id', analysis.readsBayParam ? wanted.bay : undefined);
    return { org, customer, point, bay };
  }
  return undefined;
}

/** The organisations to choose from, and what a screen opens on. Accounts are asked for only until one fits. */
export async function findStart(analysis: FeeAnalysis, wanted: Wanted) {
  const principals = await queryClient.ensureQueryData(queryPrincipalOrgs(FEE_APP_CODE));
  const orgs = principals.filter(({ orgName }) => orgName.includes(ORG_NAME_FILTER));
  return { orgs, selection: await findSelection(analysis, orgs, wanted) };
}

export const monthText = (month: Date) => dayjs(month).format('YYYY-MM');

export const billParamsOf = ({ org, customer, point }: FeeSelection, month: Date): BillParams => ({
  subburo: org.orgNo,
  houseId: customer.id,
  meteId: point?.id ?? '',
  startDate: monthText(month),
  endDate: monthText(month),
});
