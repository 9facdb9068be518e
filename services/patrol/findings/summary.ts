import { difference } from 'es-toolkit';

import type { Row } from '~/core/fields/FormRows';

import { ABNORMAL, cabinetsOf, type Cabinet, type Report } from '../records';

export const summaryRows: Row[] = [
  { label: '处理情况', name: 'jlContent', multiline: true, placeholder: '请输入处理情况' },
  { label: '小结及建议', name: 'xsxjContent', multiline: true, placeholder: '请输入小结及建议' },
];

export const abnormalItemsOf = ({ subAssetList }: Cabinet) =>
  (subAssetList ?? []).flatMap(({ subassetStateList }) => subassetStateList ?? []).filter(({ state }) => state === ABNORMAL);

/** A numbered line for each abnormal item of a report. */
export const summaryOf = (report: Report) =>
  cabinetsOf(report)
    .flatMap(({ cabinet }) => abnormalItemsOf(cabinet))
    .map(
      ({ errDescribe, errHarm, errAdvice }, at) => `${at + 1}${[errDescribe ?? '', ...[errHarm, errAdvice].filter(Boolean)].join('\\')};`,
    )
    .join('\n');

const linesOf = (text: string) => text.split('\n').map(line => line.replace(/^\d+/, ''));

/** A summary that was made of the findings takes in those that a colleague has added since the report was loaded. */
export function withAllFindings(report: Report, loaded: Report = {}, newest: Report = {}): Report {
  const [summary, written] = [summaryOf(report), report.xsxjContent ?? ''];
  const isMade = difference(linesOf(written), linesOf(summary)).length === 0;
  return isMade && summaryOf(loaded) !== summaryOf(newest) ? { ...report, xsxjContent: summary } : report;
}
