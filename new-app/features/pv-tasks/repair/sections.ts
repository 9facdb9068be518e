import { z } from 'zod';

import { call } from '~/core/api/call';
import { nullishPhoneSchema } from '~/core/form/formErrorMap';
import { notifyError } from '~/core/kit/errorNotice';

import { OrderType } from '../endpoints';
import type { Section } from '../rows/OrderRows';
import type { AttachmentService } from '../rows/photoFields';
import { deleteRepairTaskAttachment, getRepairTask, postRepairTaskAttachment, type RepairTask } from './endpoints';

const filled = z.string().min(1);

// prettier-ignore
export const RepairTaskAcceptSchema = z.object({
  factoryName: filled, businessSource: filled, urgencyLevel: filled, slrName: filled, slTime: filled, fzrName: filled,
  telephone: nullishPhoneSchema, fzrPhone: nullishPhoneSchema,
});
export const RepairTaskHandleSchema = z.object({ arriveTime: filled, debugTime: filled, recoverPowerTime: filled });
export const RepairTaskArchiveSchema = z.object({ gdrName: filled, gdTime: filled });

const service: AttachmentService = {
  upload: upload => call(postRepairTaskAttachment, upload),
  read: async uuid => (await call(getRepairTask, uuid)).attachmentList,
  remove(attachment, uuid) {
    const deletion = call(deleteRepairTaskAttachment, { uuid, attachmentUuid: attachment.uuid ?? '' });
    deletion.catch((error: unknown) => notifyError(error));
    return deletion;
  },
  keepsPending: true,
};

const time = { control: 'date', type: 'datetime', withSeconds: true, marked: true } as const;
const copies = { address: 'address', contactName: 'contactname', telephone: 'contactphone' } as const;

// prettier-ignore
export const acceptSection: Section<RepairTask> = { title: '基本信息', rows: [
  { label: '工单编号', name: 'taskNo', control: 'value', placeholder: '保存后生成' },
  { label: '业务来源', name: 'businessSource', control: 'code', codeType: 'QXGL_YWLY', marked: true },
  { label: '站点名称', name: 'factoryName', idName: 'factoryId', control: 'station', copies, marked: true },
  { label: '地址', name: 'address' },
  { label: '联系人', name: 'contactName' },
  { label: '联系电话', name: 'telephone', keyboardType: 'phone-pad' },
  { label: '紧急程度', name: 'urgencyLevel', control: 'code', codeType: 'QXGL_JJCD', marked: true },
  { label: '故障现象', name: 'faultPhenomenon' },
  { label: '抢修班组', name: 'repairDeptName', idName: 'repairDeptNo', control: 'department' },
  { label: '负责人', name: 'fzrName', idName: 'fzrId', control: 'people', title: '选择负责人', multiple: true, marked: true },
  { label: '负责人电话', name: 'fzrPhone', keyboardType: 'phone-pad' },
  { label: '验收人', name: 'slrName', idName: 'slrId', control: 'reviewers', orderType: OrderType.REPAIR, marked: true },
  { label: '受理时间', name: 'slTime', ...time },
] };

// prettier-ignore
export const handleSection: Section<RepairTask> = { title: '抢修信息', rows: [
  { label: '到达现场时间', name: 'arriveTime', ...time },
  { label: '故障排除时间', name: 'debugTime', ...time },
  { label: '恢复供电时间', name: 'recoverPowerTime', ...time },
  { label: '处理人', name: 'repairManName', idName: 'repairManId', control: 'people', multiple: true },
  { label: '抢修记录', name: 'repairRecord', multiline: true },
  { label: '附件', name: 'attachmentList', control: 'attachments', service },
] };

// prettier-ignore
export const archiveSection: Section<RepairTask> = { title: '确认', rows: [
  { label: '验收人', name: 'gdrName', control: 'value' },
  { label: '验收时间', name: 'gdTime', ...time },
] };
