import { call } from '~/core/api/call';
import { notifyPromise } from '~/core/kit/errorNotice';

import { OrderType } from '../endpoints';
import type { Section } from '../rows/OrderRows';
import type { AttachmentService } from '../rows/photoFields';
import { deletePVFlawTaskFile, getPVFlawTask, putPVFlawTaskFile } from './endpoints';
import { PVFlawTaskVerifyResult, type PVFlawTaskValues } from './record';

const service: AttachmentService = {
  upload: upload => call(putPVFlawTaskFile, upload),
  read: async uuid => (await call(getPVFlawTask, uuid)).attachmentList,
  remove(attachment) {
    const deletion = call(deletePVFlawTaskFile, attachment);
    void notifyPromise(deletion, '删除附件');
    return deletion;
  },
};

const rules = { required: true };

// prettier-ignore
export const contentSection: Section<PVFlawTaskValues> = { title: '基本信息', rows: [
  { label: '工单编号', name: 'flawNo', control: 'value', placeholder: '保存后生成' },
  { label: '站点名称', name: 'factoryName', idName: 'factoryId', control: 'station', rules },
  { label: '设备名称', name: 'assetName', idName: 'assetId', control: 'devices', ofStation: true, rules },
  { label: '缺陷现象', name: 'qxxxms', multiline: true, rules },
  { label: '发现人', name: 'fxrname', multiline: true, rules },
  { label: '发现时间', name: 'fxDate', control: 'date', type: 'datetime', rules },
  { label: '缺陷等级', name: 'flawLevel', control: 'code', codeType: 'FLAW_LEVEL', rules },
  { label: '处理期限', name: 'clqxDate', control: 'date', type: 'datetime', rules },
  { label: '安排消缺人', name: 'arrangeXqrName', idName: 'arrangeXqrId', control: 'people', title: '选择消缺人', rules },
  { label: '验收人', name: 'postYsrName', idName: 'postYsrId', control: 'reviewers', orderType: OrderType.DEFECT, rules },
  { label: '填报部门', name: 'tbDeptName', control: 'value' },
  { label: '填报人', name: 'tbrName', control: 'value' },
  { label: '填报时间', name: 'tbDate', control: 'value' },
  { label: '附件', name: 'attachmentList', control: 'attachments', service, ofNewOrder: true },
] };

// prettier-ignore
export const handleSection: Section<PVFlawTaskValues> = { title: '缺陷处理', rows: [
  { label: '消缺结果', name: 'xqjg', control: 'code', codeType: 'FLAW_XQJG', rules },
  { label: '消缺设备', name: 'xqqxAssetName', idName: 'xqqxAssetId', control: 'devices', title: '选择消缺设备', rules },
  { label: '消缺人', name: 'xqrName', idName: 'xqrId', control: 'people', title: '选择消缺人', rules },
  { label: '消缺时间', name: 'xqTime', control: 'date', type: 'datetime', rules },
  { label: '缺陷原因', name: 'xqqxReason', multiline: true },
  { label: '处理情况', name: 'clqksm', multiline: true },
  { label: '验收人', name: 'postYsrName', control: 'value', rules },
] };

// prettier-ignore
export const verifySection: Section<PVFlawTaskValues> = { title: '验收', rows: [
  { label: '验收结果', name: 'ysjr', control: 'result', codes: PVFlawTaskVerifyResult, rules },
  { label: '验收人', name: 'ysrName', control: 'value' },
  { label: '验收时间', name: 'ysTime', control: 'value' },
  { label: '验收意见', name: 'ysqk', multiline: true, rules: ({ ysjr }) => ({ required: ysjr === PVFlawTaskVerifyResult.reject }) },
] };
