/*
 * Fills in the form fields of a sales contract and lays them out as content for a PDF. The fields
 * are one flat map of strings, in which content1 and detail1 are JSON texts of the terms and the
 * monthly plan. entriesOf returns the saved map or builds one from last year's power usage, and
 * documentContent parses its two texts and pairs the values with labels.
 */
import { sumBy } from 'es-toolkit';
import { z } from 'zod';

import { formatTime, timeOf } from '../clock';
import { usagesOf } from '../energy';
import { POWER } from '../energyKinds';
import { unitOfOrg } from '../energyUnits';
import type { PdfContent } from '../pdf';
import { earlier, sliceAt, slicesOf } from '../periods';
import { DAY_FORMAT, type Contract } from './Filing';
import { BENCHMARK_PRICE, discountOf } from './prices';
import { regionName } from './regions';

/**
 * In units of 10,000 kWh, with two decimals: 1,234,567 becomes "123.46". A missing quantity counts
 * as 0.
 */
const inWan = (kWh = 0) => (kWh / 10_000).toFixed(2);

/** A demo contract expects the company to use as much as it did last year. */
function demoEntries({ record, contractCreateDate }: Contract): Record<string, string> {
  const unit = unitOfOrg(record.companyNo ?? '');
  // Without a company number or a unit there are no months, so the totals come out as "0.00" and
  // the plan as an empty list.
  const usages = unit ? usagesOf(unit, POWER, slicesOf(earlier(sliceAt('year', Date.now()), 'year'), 'month')) : [];
  // Serves the whole year and single months alike. Each sum is rounded by itself, so the months
  // may miss the year's total slightly. Index 2 of the tariffs is not listed, so the parts need
  // not add up to the total.
  const quantitiesOf = (months: typeof usages) => {
    const inTariff = (at: number) => inWan(sumBy(months, ({ byTariff }) => byTariff[at] ?? 0));
    return {
      contractEpower: inWan(sumBy(months, ({ total }) => total)),
      contractEpowerJf: inTariff(0),
      contractEpowerGf: inTariff(1),
      contractEpowerDg: inTariff(3),
    };
  };
  // The end date counts from today, not from the contract's date: in 2026 it is 2027-12-31. The
  // price turns 391 元 a MWh into 39.1 分 a kWh; a discount of 0.028 元 takes off 2.8 and leaves
  // "36.3".
  const terms = {
    contractStartDate: formatTime(sliceAt('month', timeOf(contractCreateDate)).to, DAY_FORMAT),
    contractEndDate: `${Number(formatTime(Date.now(), 'YYYY')) + 1}-12-31`,
    ...quantitiesOf(usages),
    processModel: '固定价差',
    // In 分 a kWh.
    transactionValue: (BENCHMARK_PRICE / 10 - discountOf(record.companyNo ?? '') * 100).toFixed(1),
    ratioJf: '100',
    ratioYf: '0',
  };
  return {
    contractType: '4',
    companyName: record.companyName,
    address: record.address,
    gszcd: regionName(record.city) ?? '',
    abode: record.address,
    area: regionName(record.area) ?? '',
    legalName: record.contactName,
    contactName: record.contactName,
    phone: record.contactPhone,
    mailingAddress: record.address,
    content1: JSON.stringify(terms),
    detail1: JSON.stringify(usages.map((usage, at) => ({ xh: String(at), month: `${at + 1}月`, ...quantitiesOf([usage]) }))),
  };
}

/**
 * The first call stores what it builds, so later reads give the same figures even in another year.
 */
export const entriesOf = (contract: Contract) => (contract.entries ??= demoEntries(contract));

const Entered = z.record(z.string(), z.union([z.string(), z.number()]).nullish());

/** The terms and the monthly plan out of their JSON texts. It throws where they are none. */
export const readContent = ({ content1, detail1 }: Record<string, string>) => ({
  terms: Entered.parse(JSON.parse(content1 || '{}')),
  plan: z.array(Entered).parse(JSON.parse(detail1 || '[]')),
});

// prettier-ignore
const partyLabels = {
  companyName: '客户名称', tyshxydm: '信用代码', address: '地址', gszcd: '工商注册地', abode: '住所', legalName: '法人代表', contactName: '联系人', phone: '手机',
  officePhone: '办公电话', email: '电子邮箱', fax: '传真', postCode: '邮编', mailingAddress: '通讯地址', area: '地区', depositBank: '开户行', bankAccount: '银行账号',
};
// prettier-ignore
const termLabels = {
  contractStartDate: '有效期自', contractEndDate: '至', contractEpower: '预估总用电量（万千瓦时）', contractEpowerJf: '尖峰（万千瓦时）',
  contractEpowerGf: '高峰（万千瓦时）', contractEpowerDg: '低谷（万千瓦时）', processModel: '价格处理方式', transactionValue: '交易价格（分/千瓦时）',
  ratioJf: '甲方占比（%）', ratioYf: '乙方占比（%）', xhewjd: '现货额外降低（厘/千瓦时）', otherAppoint: '双方另有约定',
};

/**
 * The labels set the order. A value without a label is dropped, and a label without a value stays
 * with undefined.
 */
const labelled = (labels: Record<string, string>, values: z.infer<typeof Entered>) =>
  Object.entries(labels).map(([name, label]) => [label, values[name]] as const);

export function documentContent(contract: Contract): PdfContent {
  const { contractNo, record, signing } = contract;
  const entries = entriesOf(contract);
  const { terms, plan } = readContent(entries);
  return {
    title: '售电合同',
    subtitle: `合同编号：${contractNo}`,
    blocks: [
      { heading: '一、甲方（电力用户）' },
      { fields: labelled(partyLabels, entries) },
      { heading: '二、交易电量、电价' },
      { fields: labelled(termLabels, terms) },
      { heading: '三、交易电量分月计划（万千瓦时）' },
      {
        columns: ['时间', '尖峰电量', '高峰电量', '低谷电量', '总电量'],
        rows: plan.map(row => [row.month, row.contractEpowerJf, row.contractEpowerGf, row.contractEpowerDg, row.contractEpower]),
      },
      { heading: '四、签署' },
      {
        fields: [
          ['乙方经办人', record.sqrName],
          ['签订日期', signing?.contractSignDate],
        ],
      },
    ],
  };
}
