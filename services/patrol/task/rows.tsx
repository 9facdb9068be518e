import type { OwnFieldProps, Row } from '~/core/fields/FormRows';
import { PickerField } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';
import type { Group } from '~/core/workflow/WorkflowKind';

import { formatTaskTime } from '../records';
import type { PatrolValues } from './patrolValues';

type TaskRow = Row<PatrolValues>;

const weathers = ['晴', '多云', '阴', '小雨', '中雨', '大雨', '暴雨', '小雪', '大雪', '雨夹雪', '冰雹', '雾霾', '沙尘'];

/** What is typed comes first, so that any weather can be taken. */
const offerWeather = (text: string | undefined, all: readonly string[]) =>
  text ? [...new Set([text, ...all.filter(one => one.includes(text))])] : all;

function FieldWeather(props: OwnFieldProps) {
  const pick = usePickList();
  return (
    <PickerField<string>
      {...props}
      placeHolder="请选择"
      textOf={weather => weather || undefined}
      onOpen={(weather, onChange) =>
        pick({
          title: '天气情况',
          data: weathers,
          selected: weather ? [weather] : undefined,
          keyExtractor: one => one,
          filterEnabled: true,
          filterPlaceholder: '输入实际天气状况',
          filter: offerWeather,
          onFinish: ([picked]) => picked && onChange(picked),
        })
      }
    />
  );
}

const user = (label: string, name: 'xsr' | 'qrr' | 'shr' | 'gdr'): TaskRow => ({
  label,
  name,
  control: 'person',
  type: 'USER',
  placeHolder: '请选择',
});

const weather: TaskRow = { label: '天气情况', name: 'weather', control: 'own', Field: FieldWeather };
const temperature: TaskRow = { label: '气温', name: 'temp', keyboardType: 'numeric', placeholder: '请输入气温' };
const patroller: TaskRow[] = [user('巡视人', 'xsr'), { label: '巡视人电话', name: 'xsrTelephone', control: 'phone', of: 'xsr' }];
const confirmer: TaskRow[] = [user('确认人', 'qrr'), { label: '确认人电话', name: 'qrrTelephone', control: 'phone', of: 'qrr' }];
const content: TaskRow = { label: '巡视内容', name: 'tourContent', placeholder: '请输入巡视内容' };

// prettier-ignore
const members: TaskRow = {
  label: '巡视成员', control: 'organization', pickable: 'U', multiple: true, nameMap: { userName: 'xscyName', userNo: 'xscyId' }, placeHolder: '请选择',
};

const drafting: TaskRow[] = [
  { label: '编制人', name: 'bzrName', control: 'value' },
  { label: '编制日期', name: 'bzTime', control: 'value', field: { format: time => formatTaskTime(time, 'YYYY-MM-DD') } },
];

const basics: Group<PatrolValues> = {
  title: '基本信息',
  rows: [
    { label: '巡视编号', name: 'taskNo', control: 'value' },
    { label: '单位名称', name: 'factoryName', control: 'value' },
    { label: '设备类别', name: 'tourTypeName', control: 'value' },
    { label: '巡视类别', name: 'tourPropertyName', control: 'value' },
    { label: '巡视线路', name: 'xslxName', control: 'value' },
    ...drafting,
  ],
};

const typedPhone = { keyboardType: 'phone-pad', placeholder: '请输入电话' } as const;

export const distributionInfo: Group<PatrolValues>[] = [
  {
    title: '巡视信息',
    rows: [
      { label: '天气情况', name: 'weather', control: 'choice', options: ['晴', '小雨', '多云'] },
      temperature,
      user('巡视人', 'xsr'),
      { label: '巡视人电话', name: 'xsrTelephone', ...typedPhone, rules: { type: 'phone' } },
      user('确认人', 'qrr'),
      { label: '确认人电话', name: 'qrrTelephone', ...typedPhone, rules: { type: 'phone' } },
      { label: '巡视内容', name: 'bz', placeholder: '请输入巡视内容' },
    ],
  },
  {
    title: '基本信息',
    rows: [
      { label: '巡视编号', name: 'taskNo', control: 'value' },
      { label: '巡视类别', name: 'tourTypeName', control: 'value' },
      { label: '巡视性质', name: 'tourPropertyName', control: 'value' },
      ...drafting,
    ],
  },
];

export const routeInfo: Group<PatrolValues>[] = [
  { title: '巡视信息', rows: [weather, temperature, ...patroller, ...confirmer, user('审核人', 'shr'), content] },
  basics,
];

export const checkItemInfo: Group<PatrolValues>[] = [
  {
    title: '巡视信息',
    rows: [
      weather,
      temperature,
      ...patroller,
      members,
      ...confirmer,
      user('审核人', 'shr'),
      content,
      { label: '实际开始时间', name: 'startTime', control: 'date', type: 'date' },
      { label: '实际结束时间', name: 'endTime', control: 'date', type: 'date' },
    ],
  },
  basics,
];

export const approval: Group<PatrolValues> = {
  title: '巡视审核',
  rows: [
    { label: '审核结论', name: 'shjl', control: 'code', codeType: 'AQSCFLAW_SHJG', placeHolder: '请选择' },
    { label: '审核意见', name: 'shMemo', multiline: true, placeholder: '请输入审核意见' },
    user('归档人', 'gdr'),
  ],
};

export const archiving: Group<PatrolValues> = {
  title: '巡视归档',
  rows: [
    { label: '归档结论', name: 'gdjl', control: 'code', codeType: 'AQSCFLAW_SHJG', placeHolder: '请选择' },
    { label: '归档意见', name: 'gdMemo', multiline: true, placeholder: '请输入归档意见' },
  ],
};

// prettier-ignore
export const newTaskRows: TaskRow[] = [
  { label: '巡视编号', name: 'taskNo', control: 'value', placeholder: '保存后生成' },
  { label: '用电单位', control: 'device', treeviewName: 'PhotovoltaicDeviceTree2', pickable: 'EpowerSystem', nameMap: { entityId: 'factoryId', name: 'factoryName' }, placeHolder: '请选择' },
  { label: '地址', name: 'address', placeholder: '请输入地址' },
  { label: '联系人', name: 'contactname', placeholder: '请输入联系人' },
  { label: '联系电话', name: 'telephone', ...typedPhone },
  { label: '巡视日期', name: 'tourTime', control: 'date', type: 'date' },
  { label: '巡视人', control: 'organization', pickable: 'U', nameMap: { userName: 'xsrName', userNo: 'xsrId' }, placeHolder: '请选择' },
  { label: '巡视人电话', name: 'xsrTelephone', ...typedPhone },
  members,
  { label: '审核人', control: 'organization', pickable: 'U', nameMap: { userName: 'shrName', userNo: 'shrId' }, placeHolder: '请选择' },
  content,
];
