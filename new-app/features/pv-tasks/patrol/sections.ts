import { phoneRegex } from '~/core/form/formErrorMap';

import { OrderType } from '../endpoints';
import type { Section } from '../rows/OrderRows';
import { PVPatrolVerifyResult, type PVPatrolTaskValues } from './record';
import { SignatureField } from './SignatureField';

const rules = { required: true };

const phone = {
  keyboardType: 'phone-pad',
  field: { validate: (number: unknown) => (!number || phoneRegex.test(String(number)) ? undefined : '格式不正确') },
} as const;

const weathers = ['晴', '多云', '阴', '小雨', '中雨', '大雨', '暴雨', '小雪', '大雪', '雨夹雪', '冰雹', '雾霾', '沙尘'];

// prettier-ignore
export const contentSection: Section<PVPatrolTaskValues> = { title: '基本信息', rows: [
  { label: '工单编号', name: 'taskNo', control: 'value', placeholder: '保存后生成' },
  { label: '站点名称', name: 'factoryName', idName: 'factoryId', control: 'station', copies: { address: 'address' }, rules },
  { label: '巡视日期', name: 'tourTime', control: 'date', rules },
  { label: '巡视负责人', name: 'xsrName', idName: 'xsrId', phoneName: 'xsrTelephone', control: 'people', title: '选择巡视负责人', rules },
  { label: '负责人电话', name: 'xsrTelephone', ...phone },
  { label: '巡视成员', name: 'xscyName', idName: 'xscyId', control: 'people', title: '选择巡视成员', multiple: true },
  { label: '现场联系人', name: 'lxr' },
  { label: '联系人电话', name: 'lxdh', ...phone },
  { label: '地址', name: 'address', multiline: true },
  { label: '巡视说明', name: 'bz', multiline: true },
  { label: '编制人', name: 'bzrName', control: 'value', placeholder: '自动生成' },
  { label: '编制日期', name: 'bzTime', control: 'value', placeholder: '自动生成' },
  { label: '验收人', name: 'ysrName', idName: 'ysrId', control: 'reviewers', orderType: OrderType.INSPECT, rules },
] };

// prettier-ignore
export const handleSection: Section<PVPatrolTaskValues> = { title: '处理信息', rows: [
  { label: '天气情况', name: 'weather', control: 'choice', title: '选择天气', options: weathers },
  { label: '气温(℃)', name: 'temp', keyboardType: 'decimal-pad' },
  { label: '实际开始时间', name: 'startTime', control: 'date', rules },
  { label: '实际结束时间', name: 'endTime', control: 'date', rules },
  { label: '处理情况', name: 'jlContent', multiline: true },
  { label: '小结及建议', name: 'xsxjContent', multiline: true },
  { label: '附件', name: 'cljgFjUrls', control: 'photos' },
  { label: '巡视人签名', name: 'qrrFj', control: 'own', Field: SignatureField, rules },
] };

// prettier-ignore
export const verifySection: Section<PVPatrolTaskValues> = { title: '验收', rows: [
  { label: '验收结果', name: 'shjlFlag', control: 'result', codes: PVPatrolVerifyResult, rules },
  { label: '验收人', name: 'shrName', control: 'value' },
  { label: '验收意见', name: 'shMemo', multiline: true, rules: ({ shjlFlag }) => ({ required: shjlFlag === PVPatrolVerifyResult.reject }) },
] };
