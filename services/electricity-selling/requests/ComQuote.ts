import type { Row } from '~/core/fields/FormRows';
import { now } from '~/core/workflow/defaults';

import { yesOrNo } from '../parts/CommonBooleanValue';
import { FieldCompany } from '../parts/FieldCompany';
import { REQUIRED, TALL_TEXT } from '../parts/formLooks';
import { useUserInfo } from '../useUserInfo';
import { auditPresets, createRequestScreen, myName, myNumber, requestTabs, taskNoRow, TO_THE_DAY } from './createRequestScreen';
import { saveQuote } from './endpoints';
import { ComQuoteSubmitType } from './requestCodes';

const quoteRows: Row[] = [
  taskNoRow,
  { label: '客户名称', name: 'companyName', control: 'own', Field: FieldCompany, rules: REQUIRED },
  // The wall leaves an empty list behind its last picture.
  {
    label: '报价文件',
    name: 'bjfjUrl',
    control: 'images',
    mediaType: 'image',
    rules: { ...REQUIRED, range: [1], message: '报价文件 必填' },
  },
  { label: '报价员', name: 'bjrName', control: 'value' },
  { label: '报价日期', name: 'bjDate', control: 'value' },
];

const verdicts = yesOrNo('同意', '不同意').map(radio => ({ ...radio, style: { flex: 1 } }));

const auditRows: Row[] = [
  { label: '审核结果', name: 'shResult', control: 'choice', options: verdicts, rules: REQUIRED },
  { label: '审核意见', name: 'shOpinion', ...TALL_TEXT, rules: REQUIRED },
  { label: '审核人员', name: 'shrName', control: 'value' },
  { label: '审核日期', name: 'shDate', control: 'value' },
];

const useHasEditPermission = () => useUserInfo()[0].type === 'staff';

/** A price for a customer, as pictures of the document. */
export const ComQuote = createRequestScreen({
  title: '报价',
  save: saveQuote,
  presets: { apply: { bjrName: myName, bjrNo: myNumber, bjDate: now(TO_THE_DAY) }, audit: auditPresets(TO_THE_DAY) },
  auditsAnew: true,
  startsBlank: true,
  useMayAudit: useHasEditPermission,
  tabs: requestTabs(
    { rows: quoteRows, foot: { title: '提交', sets: { saveType: ComQuoteSubmitType.send } } },
    { rows: auditRows, foot: { title: '提交', operation: '提交审核', sets: { saveType: ComQuoteSubmitType.audit } } },
  ),
});
