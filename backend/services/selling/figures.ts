/*
 * Answers the screens that show what companies declared, used and saved by month. The methods
 * first find the buyers, by conditions or by a chosen node, then the months that have begun, and
 * add up one settlement for each pair of the two through `totalFor`. The replies differ mainly in
 * how they group these totals: by company, by month or as one sum. Deviation and rate are
 * undefined while a month is still running, and the callers handle that in their own ways.
 */
import { round } from 'es-toolkit';
import { z } from 'zod';

import { ALL_ROWS } from '../../answer';
import type { Call } from '../../answer';
import { entity, micro } from '../../micro';
import { timeOf, wallClock } from '../../world/clock';
import { chainTo, type Org, type User } from '../../world/organisations';
import { periodBetween, type Slice } from '../../world/periods';
import { contactOf } from '../../world/places';
import { discountOf } from '../../world/selling/prices';
import { regionCodesOf, regionName } from '../../world/selling/regions';
import { salesmanOf } from '../../world/selling/sales';
import { settlementOf, totalOf } from '../../world/selling/settlements';
import { tariffPeriods } from '../../world/tariff';
import { buyersFor, monthsAsked } from './asked';
import { serveSelling } from './serveSelling';

/**
 * Numbers are accepted as text, so 1200 becomes '1200'; a missing value stays undefined and is not
 * turned into the word.
 */
const given = z.coerce.string().optional();
const condition = { city: given, area: given, orgNo: given, ywfzrNo: given, companyNo: given };
type Condition = Partial<Record<keyof typeof condition, string>>;

function buyersWhere(user: User, { city, area, orgNo: teamNo, ywfzrNo, companyNo }: Condition) {
  // An empty or missing condition fits everything.
  const fits = (wanted: string | undefined, own: string | undefined) => !wanted || wanted === own;
  // A company number goes through `buyersFor`, which refuses one that the user may not see; the
  // other conditions merely filter.
  return buyersFor(user, companyNo ? [companyNo] : undefined).filter(({ orgNo, parentNo }) => {
    const place = regionCodesOf(orgNo);
    // The team may stand at any level above the company, so a higher unit takes in the companies
    // of the teams below it.
    const isOfTeam = chainTo(parentNo).some(team => fits(teamNo, team.orgNo));
    return isOfTeam && fits(city, place.city) && fits(area, place.area) && fits(ywfzrNo, salesmanOf(orgNo)?.userNo);
  });
}

function buyersOfNode({ user, text, read }: Call) {
  const { type } = read({ type: z.enum(['org', 'user', 'company']) });
  // Turns the node into a single condition: type 'user' with id 'demosales' becomes { ywfzrNo:
  // 'demosales' }.
  return buyersWhere(user, { [{ org: 'orgNo', user: 'ywfzrNo', company: 'companyNo' }[type]]: text('id') });
}

/**
 * Two companies over three months make six settlements, added into one total.
 */
const totalFor = (companies: readonly Org[], months: readonly Slice[]) =>
  totalOf(companies.flatMap(company => months.map(month => settlementOf(company, month))));

const quantitiesOf = ({ declared, metered, deviation }: ReturnType<typeof totalOf>) => ({
  declarationEpower: declared,
  useEpower: metered,
  pcdl: deviation,
});

/** That of the 平 hours on its statements. */
const priceOf = (companyNo: string) => round(tariffPeriods.find(({ name }) => name === '平')!.price - discountOf(companyNo), 4);

/** All lists of a month get the same rows, and each shows some of their fields. */
function monthlyList(call: Call) {
  const months = monthsAsked(call, 'statisticYm');
  // Several numbers may come joined by commas, and one that is not permitted refuses them all. For
  // a month that has not begun no buyers are looked up and the list is empty.
  const buyers = months.length ? buyersFor(call.user, call.read({ orgNo: given }).orgNo?.split(',')) : [];
  return call.paged(buyers, ALL_ROWS).map(company => {
    const { orgNo, orgName } = company;
    const total = totalFor([company], months);
    // A rate of 0.0325 becomes 3.25 here, and '3.25%' in `offsetRatio`.
    const percent = total.rate === undefined ? undefined : round(total.rate * 100, 2);
    return {
      uuid: `${orgNo}-${call.text('statisticYm')}`,
      orgNo,
      orgName,
      ...quantitiesOf(total),
      pcl: percent,
      yhzyhdf: total.saved,
      offsetEpower: total.deviation,
      offsetRatio: percent === undefined ? undefined : `${percent}%`,
      settleEpower: total.deviation === undefined ? undefined : total.metered,
      cityEleOrgName: regionName(regionCodesOf(orgNo).city),
      price: priceOf(orgNo),
      fzrName: contactOf(orgNo)?.userName,
    };
  });
}

/** What companies declared and used, alone and added up. */
export default () => {
  micro.post('sem-microservice-business/sem/home/queryHomeEpowerData', call => {
    // The home screen shows a deviation of 0 while there is none yet.
    const { declared, metered, deviation = 0, saved } = totalFor(buyersOfNode(call), monthsAsked(call, 'statisticYm'));
    return entity({ sbdl: declared, ydl: metered, pcdl: deviation, yhzyhdf: saved });
  });

  serveSelling({
    QueryEpowerChart(call) {
      const buyers = buyersOfNode(call);
      // Eleven months back plus the running one makes twelve: in July 2026 the line starts with
      // August 2025.
      const { slices } = periodBetween('month', timeOf(wallClock().subtract(11, 'month')), Date.now());
      const totals = buyers.length ? slices.map(month => totalFor(buyers, [month])) : [];
      // `pcl` is a fraction here, such as 0.0325, whereas the monthly lists give it as a
      // percentage.
      return {
        sbdl: totals.map(({ declared }) => declared),
        // A month's first days beside whole months would look like a collapse.
        ydl: totals.map(({ metered, deviation }) => (deviation === undefined ? null : metered)),
        pcl: totals.map(({ rate }) => (rate === undefined ? null : round(rate, 4))),
      };
    },

    QueryEpowerBoardChart(call) {
      const buyers = buyersWhere(call.user, call.read(condition));
      const months = buyers.length ? monthsAsked(call, 'startMonth', 'endMonth') : [];
      // The label 2026-06 goes out as 202606, the form in which months are also asked for.
      return months.map(month => ({ statisticYm: month.label.replace('-', ''), ...quantitiesOf(totalFor(buyers, [month])) }));
    },

    QueryEpowerBoardData(call) {
      const months = monthsAsked(call, 'startMonth', 'endMonth');
      // Paging comes before the totals, so settlements are added up only for the rows that are
      // returned. A row covers the whole span of months.
      return call.paged(months.length ? buyersWhere(call.user, call.read(condition)) : [], ALL_ROWS).map(company => ({
        orgNo: company.orgNo,
        orgName: company.orgName,
        ...quantitiesOf(totalFor([company], months)),
      }));
    },

    QueryDeclarationEpowerList: monthlyList,
    QueryDeviationEpowerList: monthlyList,
    QueryBillList: monthlyList,
    QueryUseEpowerList: monthlyList,
    QueryCompanyEpowerList: monthlyList,
  });
};
