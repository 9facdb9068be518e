import { z } from 'zod';

import { shownFields } from '../figures/shownFields';
import type { PageArgs } from '../parts/pagesOf';
import { sellingList } from '../sellingCall';

/** A company in a month. Each method fills some of the fields. */
const MonthlyRow = z.object({
  ...shownFields('uuid', 'orgName', 'cityEleOrgName', 'fzrName', 'price', 'yhzyhdf'),
  ...shownFields('declarationEpower', 'useEpower', 'pcdl', 'pcl', 'offsetEpower', 'offsetRatio', 'settleEpower'),
});
export type MonthlyRow = z.infer<typeof MonthlyRow>;

interface MonthlyArgs extends PageArgs {
  statisticYm: string;
  /** Numbers of companies, joined by commas. */
  orgNo?: string;
}

const monthlyList = (method: string) => sellingList<MonthlyArgs, MonthlyRow>(method, MonthlyRow);

export const listDeclared = monthlyList('QueryDeclarationEpowerList');
export const listDeviations = monthlyList('QueryDeviationEpowerList');
export const listBills = monthlyList('QueryBillList');
export const listSettled = monthlyList('QueryUseEpowerList');
export const listSignedCompanies = monthlyList('QueryCompanyEpowerList');
