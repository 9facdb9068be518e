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
