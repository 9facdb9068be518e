/*
 * Turns monthly settlements into statements, as JSON for the app and as PDF for a viewer.
 * `settlementsFor` finds what a call is about, and `statementOf` and `documentOf` both take their
 * lines from `projectsOf`, so the two forms agree. `addressOf` registers a settlement in
 * `documents` under a secret; the PDF route finds only what was registered there before.
 */
import { round, sumBy } from 'es-toolkit';
import type { Hono } from 'hono';
import { randomUUID } from 'node:crypto';

import { ALL_ROWS, refuse, type Call } from '../../answer';
import { list, micro } from '../../micro';
import { timeOf, wallClock } from '../../world/clock';
import { demoTable } from '../../world/demoTable';
import { gridAccountsUnder } from '../../world/meteringPoints';
import { pdfReply, type PdfContent } from '../../world/pdf';
import { periodAt, type Slice } from '../../world/periods';
import { placeOf } from '../../world/places';
import { BENCHMARK_PRICE, biddingPriceOf, discountOf, FUNDS_PRICE, TRANSMISSION_PRICE } from '../../world/selling/prices';
import { isOver, settlementOf, type Settlement } from '../../world/selling/settlements';
import { tariffPeriods } from '../../world/tariff';
import { buyersFor, monthsAsked } from './asked';

const BILL = 'sem-microservice-business/sem/bill';
const FOLDER = '/web/selling/statements';

/**
 * "2026-06" becomes "202606".
 */
const digitsOf = ({ label }: Slice) => label.replace('-', '');
/**
 * `addressAsked` takes this id apart again, so the two must change together.
 */
const uuidOf = ({ company, month }: Settlement) => `${company.orgNo}-${digitsOf(month)}`;
/**
 * The first grid account stands for the company; undefined if it has none.
 */
const accountOf = ({ company }: Settlement) => gridAccountsUnder(company.orgNo)[0]?.customerId;

/** Last month's statement is still to be pushed, and that before it is pushed without its address. */
const ageOf = ({ month }: Settlement) => wallClock().startOf('month').diff(wallClock(month.from), 'month');

/**
 * `byTariff` and `savedByTariff` are read by position, so they must be in the order of
 * `tariffPeriods`.
 */
const projectsOf = ({ company, byTariff, savedByTariff }: Settlement) =>
  tariffPeriods.map(({ name, price: former }, at) => {
    const [Epower = 0, Discounts] = [byTariff[at], discountOf(company.orgNo)];
    // Rounded before it is multiplied, so that the charge follows from the price shown: 0.8 less
    // 0.0125 is 0.7875, and 1000 kWh cost 787.5.
    const Price = round(former - Discounts, 4);
    const amounts = { Charge: round(Epower * Price, 2), Saveamount: savedByTariff[at] };
    return { Code: `0${at + 1}`, Name: `${name}时段`, Epower, Price, Yjzdj: former, Discounts, ...amounts };
  });

/**
 * The total adds the charges as already rounded, so it matches the rows above it.
 */
function documentOf(settlement: Settlement): PdfContent {
  const { company, month, declared, metered, saved, outcome } = settlement;
  const projects = projectsOf(settlement);
  return {
    title: '售电结算单',
    subtitle: `${company.orgName}　${month.label.replace('-', '年')}月`,
    blocks: [
      {
        fields: [
          ['户号', accountOf(settlement)],
          ['用电地址', placeOf(company.orgNo).address],
          ['申报电量', `${declared} 千瓦时`],
          ['结算电量', `${metered} 千瓦时`],
          ['偏差考核', `${outcome?.assessment} 元`],
          ['本月节省', `${saved} 元`],
        ],
      },
      { heading: '电费明细' },
      {
        columns: ['项目', '用量(千瓦时)', '单价(元/千瓦时)', '金额(元)'],
        rows: [
          ...projects.map(({ Name, Epower, Price, Charge }) => [Name, Epower, Price, Charge.toFixed(2)]),
          ['总计', metered, '', sumBy(projects, ({ Charge }) => Charge).toFixed(2)],
        ],
      },
    ],
  };
}

/** By statement. A viewer brings no login, so each document has an address that nobody can guess. */
const documents = demoTable(() => new Map<string, { secret: string; settlement: Settlement }>());

function addressOf({ c }: Call, settlement: Settlement) {
  const uuid = uuidOf(settlement);
  // A known statement keeps its secret, so addresses handed out earlier go on working, while the
  // settlement behind them is replaced by the one given.
  const { secret = randomUUID() } = documents().get(uuid) ?? {};
  documents().set(uuid, { secret, settlement });
  return new URL(`${FOLDER}/${secret}/${uuid}.pdf`, c.req.url).href;
}

function statementOf(call: Call, settlement: Settlement) {
  const { company, month, metered, outcome } = settlement;
  const age = ageOf(settlement);
  // In July, April (age 3) has an address. May (age 2) has none, though it counts as pushed. June
  // (age 1) is not pushed, and gets one only after `addressAsked` has registered it.
  const hasAddress = age > 2 || (age === 1 && documents().has(uuidOf(settlement)));
  // `part('spdj', …)` gives `spdjEpower`, `spdjPrice` and `spdjCharge`, charged on the whole
  // metered quantity.
  const part = (name: string, price: number) => ({
    [`${name}Epower`]: metered,
    [`${name}Price`]: price,
    [`${name}Charge`]: round(metered * price, 2),
  });
  // Flattens the lines into numbered fields, such as `project1Code` and `project2Price`.
  const projects = projectsOf(settlement).flatMap((project, at) =>
    Object.entries(project).map(([field, value]) => [`project${at + 1}${field}`, value]),
  );
  return {
    uuid: uuidOf(settlement),
    orgName: company.orgName,
    familyNo: accountOf(settlement),
    statisticYm: digitsOf(month),
    elecAddress: placeOf(company.orgNo).address,
    ...Object.fromEntries(projects),
    ...part('spdj', TRANSMISSION_PRICE),
    ...part('zfjj', FUNDS_PRICE),
    focusBidding: biddingPriceOf(month.label),
    benchmarkPrice: BENCHMARK_PRICE,
    priceDifference: Math.round(discountOf(company.orgNo) * 1000),
    deviationAmount: outcome?.assessment,
    isPush: age > 1,
    billDocUrl: hasAddress ? [addressOf(call, settlement)] : null,
  };
}

/**
 * Months still running are dropped before anything is settled. `buyersFor` gets the caller, so the
 * companies depend on who asks.
 */
const settlementsFor = ({ user }: Call, companyNo: string, months: readonly Slice[]) =>
  buyersFor(user, [companyNo]).flatMap(company => months.filter(isOver).map(month => settlementOf(company, month)));

function addressAsked(call: Call) {
  // "110003-202606" gives the company 110003, the year 2026 and the month 06; text of another form
  // is refused.
  const [, companyNo = '', year, month] = /^(\d+)-(\d{4})(\d\d)$/.exec(call.text('uuids')) ?? refuse('结算单不存在');
  // A month such as 13 matches no slice, which leaves no settlement and ends in the refusal below.
  const months = periodAt('year', timeOf(`${year}-01-01`)).slices.filter(({ label }) => label.endsWith(`-${month}`));
  return list([addressOf(call, settlementsFor(call, companyNo, months)[0] ?? refuse('结算单不存在'))]);
}

/** A statement for each signed company and each month that is over. */
export default (app: Hono) => {
  micro.post(`${BILL}/queryVmBillDataByCustomer`, call => {
    const settlements = settlementsFor(call, call.text('customerNo'), monthsAsked(call, 'statisticYm'));
    return list(call.paged(settlements, ALL_ROWS).map(settlement => statementOf(call, settlement)));
  });

  // Both paths do the same: they register the document and answer with its address.
  micro.post(`${BILL}/downloadVmBillReport`, addressAsked);
  micro.post(`${BILL}/generateVmBillReport`, addressAsked);

  micro.post(`${BILL}/statisticsVmBillYearDataByCustomer`, call => {
    const { slices } = periodAt('year', timeOf(`${call.number('year')}-01-01`));
    const settlements = settlementsFor(call, call.text('customerNo'), slices);
    return list(settlements.map(({ month, metered }) => ({ statisticYm: digitsOf(month), projectEpower: metered })));
  });

  app.get(`${FOLDER}/:secret/:file`, c => {
    // The file name without its ending is the statement's id. An unknown id and a wrong secret
    // both end in a 404.
    const document = documents().get(c.req.param('file').replace(/\.pdf$/, ''));
    return document?.secret === c.req.param('secret') ? pdfReply(documentOf(document.settlement)) : c.notFound();
  });
};
