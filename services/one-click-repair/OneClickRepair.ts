import { call } from '~/core/api/call';
import type { DeviceFieldValue } from '~/core/equipment/FieldDevicePicker';
import type { Row } from '~/core/fields/FormRows';
import { createWorkflow } from '~/core/workflow/createWorkflow';
import { entityPair } from '~/core/workflow/pairs';
import { requestOf } from '~/core/workflow/useRecord';
import type { Tab } from '~/core/workflow/WorkflowKind';
import { getRepairTask, saveRepairTask } from '~/services/repair/endpoints';
import { RepairTaskStatus, type RepairTaskRecord } from '~/services/repair/records';
import { loadRepairCount, repairTaskShelf } from '~/services/repair/slice';

import { FieldAddressPicker } from './FieldAddressPicker';
import { FieldRating, starsOf } from './FieldRating';

type Values = RepairTaskRecord & { factoryNode?: DeviceFieldValue };

/** Reported by the customer, and of the general urgency. */
const blank: Values = { businesssource: '10', urgencylevel: '30', attachUrl: [] };

const isRatingOpen = ({ status, sfpj }: Values) => status === RepairTaskStatus.END && sfpj !== '已评价';

const report: Row<Values>[] = [
  { name: 'factoryNode', label: '用电单位', control: 'equipment', deviceProps: { selectableClassNames: 'FactoryStation' } },
  { name: 'address', label: '报修位置', control: 'own', Field: FieldAddressPicker },
  { name: 'telephone', label: '报修电话', keyboardType: 'phone-pad', placeholder: '请输入报修电话' },
  { name: 'faultphenomenon', label: '报修描述', multiline: true, maxLength: 200, placeholder: '请描述您的报修情况（限200字）' },
  { name: 'attachUrl', label: '附件：', control: 'images', mediaType: 'image', maxLength: 3 },
];

const handling: Row<Values>[] = [
  { name: 'repairmanName', label: '处理人', control: 'value' },
  { name: 'repairrecord', label: '处理结果', control: 'value' },
  { name: 'debugTime', label: '处理时间', control: 'value' },
];

const rating: Row<Values>[] = [
  { name: 'starLevel', label: '评价星级', control: 'own', Field: FieldRating },
  { name: 'evaluateResult', label: '评价意见', multiline: true, placeholder: '请输入评价意见' },
];

const reportTab: Tab<Values> = { key: 'report', title: '基本信息', step: 'new', content: [{ title: '基本信息', rows: report }] };
const handlingTab: Tab<Values> = { key: 'handling', title: '处理信息', content: [{ title: '处理信息', rows: handling }] };
const ratingTab: Tab<Values> = { key: 'rating', title: '评价', content: [{ title: '评价', rows: rating }] };

/** A customer's report of a fault. Once it is filed it can only be followed, and at its end be rated. */
export const OneClickRepair = createWorkflow<Values>({
  source: { request: ({ uuid }) => (uuid ? requestOf(getRepairTask, { uuid }) : undefined), given: () => blank, shelf: repairTaskShelf },
  waiting: 'toast',
  stepOf: ({ uuid }) => (uuid ? 'filed' : 'new'),

  pairs: [entityPair('factoryNode', 'factoryId', 'factoryName', { absent: 'empty', travels: true })],
  defaults: { new: { telephone: ({ user }) => user?.mobile ?? '', contactname: ({ user }) => user?.userName ?? '' } },
  rules: [
    { step: 'new', field: 'factoryNode', message: '用电单位必填' },
    { step: 'new', field: 'address', message: '报修地址必填' },
    { step: 'new', field: 'telephone', message: '联系电话必填' },
    { step: 'new', field: 'faultphenomenon', message: '报修描述必填' },
    { step: 'filed', field: 'starLevel', message: '评价星级必填', passes: ({ starLevel }) => starsOf(starLevel) > 0 },
    { step: 'filed', field: 'evaluateResult', message: '评价意见必填' },
  ],

  tabs: ({ record }) => (record.uuid ? [reportTab, handlingTab, { ...ratingTab, readOnly: !isRatingOpen(record) }] : [reportTab]),
  title: ({ record }) => record?.taskNo || '报修',
  noun: '报修',
  actions: ({ record, tab }) => (!record.uuid || (tab === ratingTab.key && isRatingOpen(record)) ? [{ title: '保存' }] : []),

  write: body => call(saveRepairTask, body),
  // A new report is one more open order on the tile 抢修.
  refreshes: ({ record, dispatch, user }) => void (record.uuid || dispatch(loadRepairCount(user?.buroNo))),
});
