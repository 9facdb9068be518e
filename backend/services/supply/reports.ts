/*
 * Builds PDF reports on the electricity use of one month and answers two POST services with their
 * names and links. A chapter is a function from incoming bays and a month to PDF blocks;
 * `documentOf` joins the chosen chapters under a title and publishes them. One service gives each
 * customer under an organisation a report with advice, the other gives the caller's own
 * organisation a list of past months with their analyses. Both lead to the same chapters, so a
 * change to one of these can show in several documents.
 */
import { range, round, sumBy } from 'es-toolkit';

import { refuse, type Call } from '../../answer';
import { rest } from '../../rest';
import { withStatus } from '../../withStatus';
import { FIRST_DAY, formatTime, HOUR, timeOf, wallClock } from '../../world/clock';
import type { Equipment } from '../../world/equipment';
import { orgs, orgsUnder, OrgType } from '../../world/organisations';
import type { PdfBlock } from '../../world/pdf';
import { periodAt, type Period } from '../../world/periods';
import { billsOf, daysOf, incomingBaysOf, loadRangesOf } from '../../world/supply';
import { capacityOf, DEMAND_PRICE, powerFactorOf, STANDARD_POWER_FACTOR, tariffPeriods } from '../../world/tariff';
import { publish } from '../documents';
import { askedTime } from '../energy/asked';
import { askedOrg } from './asked';

type Chapter = (bays: Equipment[], month: Period) => PdfBlock[];

/**
 * The total adds the three parts of the bill, of which the adjustment may be negative and then
 * lowers it. `byTariff` and `charges` are read by position, so they must keep the order of
 * `tariffPeriods`.
 */
const charges: Chapter = (bays, month) => {
  const bill = billsOf(bays, month);
  return [
    { heading: '电量与电费' },
    {
      fields: [
        ['总电量(kWh)', bill.energy],
        ['总电费(元)', round(bill.energyCharge + bill.basicCharge + bill.adjustment, 2)],
        ['电度电费(元)', bill.energyCharge],
        ['基本电费(元)', bill.basicCharge],
        ['力调电费(元)', bill.adjustment],
        ['功率因数', powerFactorOf(bays, month)],
      ],
    },
    {
      columns: ['时段', '电价(元/kWh)', '电量(kWh)', '电费(元)'],
      rows: tariffPeriods.map(({ name, price }, at) => [name, price, bill.byTariff[at], bill.charges[at]]),
    },
  ];
};

const dailyUse: Chapter = (bays, { slices }) => [
  { heading: '每日用电' },
  {
    columns: ['日期', '有功电量(kWh)', '无功电量(kvarh)', '电度电费(元)'],
    rows: daysOf(bays, slices).map(day => [day.date, day.energy, day.reactiveEnergy, day.energyCharge]),
  },
];

/**
 * Load ranges come in the order of the slices, which is how each row finds its date. A slice
 * without a range keeps its row, with the three figures left undefined.
 */
const dailyLoads: Chapter = (bays, { slices }) => [
  { heading: '每日负荷' },
  {
    columns: ['日期', '最大负荷(kW)', '最小负荷(kW)', '平均负荷(kW)'],
    rows: loadRangesOf(bays, slices).map((loads, at) => [slices[at]!.label, loads?.max, loads?.min, loads?.avg]),
  },
];

const advice: Chapter = (bays, month) => {
  const { byTariff, charges: costs, basicCharge, adjustment } = billsOf(bays, month);
  // Without a load range the figure is 0, which keeps `undefined` out of the sums and the text
  // below.
  const highest = loadRangesOf(bays, [month])[0]?.max ?? 0;
  const byDemand = highest * DEMAND_PRICE;
  const dearEnergy = byTariff[0]! + byTariff[1]!;
  // Moves a tenth of the energy of the first two tariff periods to the price of the fourth, so the
  // order of `tariffPeriods` matters here too. With 1000 kWh that cost 1000 yuan and a fourth
  // price of 0.3, the saving is (1000 - 300) / 10 = 70 yuan.
  const saving = (costs[0]! + costs[1]! - dearEnergy * tariffPeriods[3]!.price) / 10;
  const texts = [
    `1. 尖峰和高峰时段用电 ${round(dearEnergy)} kWh，将其中一成移至低谷时段，每月可节省约 ${round(saving)} 元。`,
    `2. 运行容量 ${sumBy(bays, capacityOf)} kVA，最大负荷 ${highest} kW。` +
      (byDemand < basicCharge
        ? `基本电费改按需量计收，每月可节省约 ${round(basicCharge - byDemand)} 元。`
        : '基本电费按容量计收较为合理。'),
    adjustment > 0
      ? `3. 功率因数低于 ${STANDARD_POWER_FACTOR}，加收力调电费 ${adjustment} 元，建议检查无功补偿装置。`
      : `3. 功率因数达标，减收电费 ${Math.abs(adjustment)} 元，请保持无功补偿装置正常投运。`,
  ];
  return [{ heading: '优化建议' }, ...texts.map(text => ({ text }))];
};

const titleOf = (orgNo: string, month: Period, kind: string) => `${orgs.get(orgNo)?.orgName}${formatTime(month.from, 'YYYY年M月')}${kind}`;

/**
 * The blocks are passed as a function, so bills and loads are worked out when `publish` calls it,
 * not while the link is made up here.
 */
function documentOf(call: Call, orgNo: string, month: Period, kind: string, chapters: Chapter[]) {
  const name = titleOf(orgNo, month, kind);
  const url = publish(call, () => ({ title: name, blocks: chapters.flatMap(chapter => chapter(incomingBaysOf(orgNo), month)) }));
  return { name, url };
}

/** One for each customer, once the month is over. */
function optimisationReports(call: Call) {
  const customers = orgsUnder(askedOrg(call, 'orgNo').orgNo).filter(({ orgType }) => orgType === OrgType.consumer);
  const month = periodAt('month', askedTime(call, 'reportDate'));
  // The whole month must lie between the first day of the data and now. A date in the running
  // month gives an empty list, not a refusal.
  if (month.from < FIRST_DAY || month.to > Date.now()) return [];
  return customers.map(({ orgNo }) => {
    const { name, url } = documentOf(call, orgNo, month, '优化用电报告', [charges, advice, dailyUse]);
    return { uuid: `${orgNo}-${month.label}`, name, fileUrl: url };
  });
}

/**
 * The order counts: older months keep only the first entries, so the load analysis is the first to
 * go.
 */
const analyses = Object.entries({ 电费分析: charges, 电量分析: dailyUse, 负荷分析: dailyLoads });

/** By the months since the report: older ones keep fewer of their files. */
const FILES_KEPT = [3, 3, 2, 2, 1, 0];

function analysisReports(call: Call) {
  if (call.args.method !== 'search') refuse('没有这种操作');
  const { orgNo } = call.user;
  // Age 0 is the month before the current one. Age 2 keeps two files, and age 5 is still listed
  // but with no files. The report time is two hours after the month's end, or now if those hours
  // haven't passed yet.
  return range(FILES_KEPT.length).map(age => {
    const month = periodAt('month', timeOf(wallClock().subtract(age + 1, 'month')));
    return {
      reportNo: `FX${orgNo}${formatTime(month.from, 'YYYYMM')}`,
      reportName: titleOf(orgNo, month, '用电分析报告'),
      reportTime: formatTime(Math.min(month.to + 2 * HOUR, Date.now())),
      file: analyses
        .slice(0, FILES_KEPT[age])
        .map(([kind, chapter]) => ({ name: `${month.label} ${kind}.pdf`, url: documentOf(call, orgNo, month, kind, [chapter]).url })),
    };
  });
}

export default () => {
  rest.post('rest-service/QVZ/pdops/QueryElecOptimizeReportPdf', withStatus(optimisationReports));
  rest.post('rest-service/QVZ/PelkPushReport', withStatus(analysisReports, { done: '1', refused: '0' }));
};
