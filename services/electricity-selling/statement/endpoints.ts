import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { formBody } from '~/core/api/formBody';
import { list, usableList } from '~/core/api/takes';

import { shownFields } from '../figures/shownFields';
import type { SellingNode } from '../state/orgTree';

const BILL = 'sem-microservice-business/sem/bill';

/** Its projects stand in numbered fields, such as `project1Epower`. */
const Statement = z.looseObject({
  ...shownFields('uuid', 'orgName', 'familyNo', 'statisticYm', 'elecAddress'),
  ...shownFields('spdjEpower', 'spdjPrice', 'spdjCharge', 'zfjjEpower', 'zfjjPrice', 'zfjjCharge'),
  ...shownFields('focusBidding', 'benchmarkPrice', 'priceDifference', 'deviationAmount'),
  isPush: z.boolean().catch(false),
  billDocUrl: z.array(z.string().nullish()).catch([]),
});
export type Statement = z.infer<typeof Statement>;

interface OfCompany {
  customerNo: SellingNode['id'];
}

export const listStatements = endpoint({
  name: 'sellingStatements',
  via: 'olderMicro',
  path: `${BILL}/queryVmBillDataByCustomer`,
  send: (args: OfCompany & { statisticYm: string }) => ({ body: formBody({ ...args, start: 0, limit: 1 }) }),
  take: usableList(Statement),
});

const documentRow = (method: string) =>
  endpoint({
    name: ['sellingStatementDocument', method],
    via: 'olderMicro',
    path: `${BILL}/${method}`,
    send: (query: { uuids: Statement['uuid'] }) => ({ query }),
    take: list(z.string().nullish()),
  });

export const findDocument = documentRow('downloadVmBillReport');
export const generateDocument = documentRow('generateVmBillReport');

const SettledMonth = z.object(shownFields('statisticYm', 'projectEpower'));
export type SettledMonth = z.infer<typeof SettledMonth>;

export const listSettledMonths = endpoint({
  name: 'sellingYear',
  via: 'olderMicro',
  path: `${BILL}/statisticsVmBillYearDataByCustomer`,
  send: (query: OfCompany & { year: string }) => ({ query }),
  take: usableList(SettledMonth),
});
