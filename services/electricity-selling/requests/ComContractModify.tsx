import type { Row } from '~/core/fields/FormRows';
import type { FieldInput } from '~/core/form/useFieldInput';
import { Button } from '~/core/kit/Button';
import { openDocument } from '~/core/media/openDocument';
import { TO_THE_SECOND } from '~/core/workflow/defaults';

import { yesOrNo } from '../parts/CommonBooleanValue';
import { REQUIRED, TALL_TEXT } from '../parts/formLooks';
import { auditPresets, createRequestScreen } from './createRequestScreen';
import { saveModification } from './endpoints';
import { ComContractModifySubmitType } from './requestCodes';

const drawDownload = ({ input: { value } }: FieldInput) =>
  value ? <Button type="clear" size="small" title="合同下载" style={inLine} onPress={() => void openDocument(String(value))} /> : null;
const inLine = { paddingHorizontal: 0 };

const requestRows: Row[] = [
  { label: '合同编号', name: 'contractNo', control: 'value' },
  { label: '企业名称', name: 'companyName', control: 'value' },
  { label: '申请人', name: 'sqrName', control: 'value' },
  { label: '申请时间', name: 'sqTime', control: 'value' },
  { label: '申请修改原因', name: 'sqReason', control: 'value' },
  { label: '合同附件', name: 'htfjUrl', control: 'item', contentInline: true, children: drawDownload },
];

const auditRows: Row[] = [
  { label: '审核结果', name: 'shResult', control: 'choice', options: yesOrNo('通过', '不通过'), rules: REQUIRED },
  { label: '审核意见', name: 'shOpinion', ...TALL_TEXT },
];

const foot = { title: '提交', operation: '审核提交', sets: { saveType: ComContractModifySubmitType.audit } };

/** A request to change a locked contract, with its audit. */
export const ComContractModify = createRequestScreen({
  title: '合同修改审核',
  save: saveModification,
  presets: { audit: auditPresets(TO_THE_SECOND) },
  tabs: () => [{ key: 'request', step: 'audit', content: [{ rows: requestRows }, { title: '审核信息', rows: auditRows }], foot }],
});
