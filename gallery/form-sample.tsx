/*
 * Builds a work ticket page from data: groups describes the rows by section, form holds the values
 * and the submit logic, and the default export renders one FormRows per section. Rows refer to
 * values by field name, so the names in groups, initialValues and the conditions must agree. The
 * form is created once at module level, so mounts of the page share it.
 */
import { Stack } from 'expo-router';
import type { ReactNode } from 'react';

import { asNoticeError } from '~/core/errors/errorWording';
import { FormRows, type Row } from '~/core/fields/FormRows';
import { createForm } from '~/core/form/createForm';
import { Form } from '~/core/form/Form';
import { FormHeader } from '~/core/form/FormActions';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { defaultSolidHeaderStackOptions } from '~/core/navigation/headers';
import { loadCodes } from '~/core/pick/dictCodes';
import store from '~/shell/legacyStore';

import { SignedIn } from './PickOrganization';

const must = { required: true };
/**
 * The values are strings, and '0' is truthy. In the permit rows below, !permit?.flag therefore
 * holds only while no choice is made, and 不通过 unlocks the date and name just as 通过 does.
 */
const passed = [
  { value: '1', label: '通过' },
  { value: '0', label: '不通过' },
];
/**
 * The form starts with type '1', so the reason row stays hidden until 临时, stored as '2', is
 * chosen.
 */
const isTemporary = ({ type }: { type?: string }) => type === '2';

/**
 * Names are paths into the form value. The three measure labels become measures[0].text to
 * measures[2].text, so reordering the labels changes which entry each one edits. The 措施执行人 row
 * maps mobile to guard.phone, which the 执行人电话 row also edits, so the two share one value.
 * Conditions on permit use optional chaining because initialValues has no permit.
 */
export const groups: Record<string, Row[]> = {
  工作票: [
    { label: '工作票编号', name: 'no', control: 'value', placeholder: '保存后生成' },
    { label: '工作单位', name: 'unit', placeholder: '请输入', rules: { ...must, range: [0, 20] } },
    { label: '工作负责人', name: 'leader', control: 'person', type: 'USER', rules: must },
    { label: '负责人电话', name: 'phone', placeholder: '请输入', keyboardType: 'phone-pad', rules: { ...must, type: 'phone' } },
    { label: '工作班成员', name: 'members', control: 'person', type: 'USER', multiple: true, placeHolder: '请选择' },
    {
      label: '工作班人数',
      name: 'count',
      placeholder: '请输入',
      keyboardType: 'numeric',
      extra: '人',
      rules: { type: 'positiveInteger', range: [1, 50] },
    },
    { label: '工作地点', name: 'place', placeholder: '请输入', rules: must },
    { label: '工作内容', name: 'task', multiline: true, placeholder: '请输入，不超过 200 字', rules: { ...must, range: [0, 200] } },
    { label: '天气情况', name: 'weather', control: 'choice', options: ['晴', '多云', '小雨', '大雨', '雪'] },
    {
      label: '气温',
      name: 'temperature',
      placeholder: '请输入',
      keyboardType: 'numeric',
      extra: '℃',
      rules: { type: 'rationalNumber', range: [-40, 60] },
    },
  ],
  停电: [
    {
      label: '停电类型',
      name: 'type',
      control: 'choice',
      options: [
        { value: '1', label: '正式' },
        { value: '2', label: '临时' },
      ],
      rules: must,
    },
    { label: '临时停电原因', name: 'reason', placeholder: '请输入', multiline: true, rules: must, shownWhen: isTemporary },
    { label: '停电时间', name: 'from', control: 'date', type: 'datetime', rules: must },
    { label: '送电时间', name: 'to', control: 'date', type: 'datetime', rules: must },
    { label: '用电单位', name: 'customer', control: 'equipment', deviceProps: { selectableClassNames: 'FactoryStation' } },
    {
      label: '停电设备',
      control: 'device',
      multiple: true,
      nameMap: { entityId: 'device.id', name: 'device.name' },
      placeHolder: '请选择',
    },
    { label: '风险等级', name: 'risk', control: 'code', codeType: 'RISK', placeHolder: '请选择' },
    { label: '已通知用户', name: 'isNoticed', control: 'choice', options: ['是', '否'] },
  ],
  安全措施: [
    ...['应拉开的开关', '应合上的接地刀闸', '应装设的遮栏'].map((label, at) => ({
      label,
      name: `measures[${at}].text`,
      placeholder: '请输入',
      multiline: true,
    })),
    {
      label: '措施执行人',
      control: 'organization',
      pickable: 'U',
      nameMap: { userNo: 'guard.no', userName: 'guard.name', mobile: 'guard.phone' },
    },
    { label: '执行人电话', name: 'guard.phone', placeholder: '请输入', keyboardType: 'phone-pad', rules: { type: 'phone' } },
    { label: '执行时间', name: 'guard.time', control: 'date', type: 'datetime', withSeconds: true },
  ],
  许可与终结: [
    { label: '许可结果', name: 'permit.flag', control: 'choice', options: passed },
    { label: '回退原因', name: 'permit.reason', placeholder: '请输入', rules: must, shownWhen: ({ permit }) => permit?.flag === '0' },
    { label: '许可日期', name: 'permit.date', control: 'date', readOnlyWhen: ({ permit }) => !permit?.flag },
    { label: '许可人', name: 'permit.name', placeholder: '请输入', readOnlyWhen: ({ permit }) => !permit?.flag },
    { label: '终结时间', name: 'end.time', control: 'date', type: 'datetime' },
    { label: '现场已清理', name: 'end.isClean', control: 'choice', options: ['是', '否'] },
    { label: '现场照片', name: 'end.photos', control: 'images', mediaType: 'image', maxLength: 9 },
    { label: '备注', name: 'note', multiline: true, placeholder: '请输入', rules: { range: [0, 200] } },
  ],
};

/** The first "发送" is refused, as by a server. */
let isRefused = false;
/**
 * The type parameter names only the fields that validate and onSubmit read; the cast lets initial
 * values beyond it pass the type check.
 */
export const form = createForm<{ submit?: string; from?: string; to?: string }>({
  initialValues: {
    unit: '城南配电所',
    leader: { id: '1001', name: '王建国' },
    phone: '13800000000',
    type: '1',
    from: '2024-03-01 08:00',
  } as object,
  // Compares text, not dates, which gives the right order as long as both use the zero-padded form
  // of the initial 2024-03-01 08:00. With that start, an end of 2024-03-01 08:00 gives the error
  // and 2024-03-01 17:00 does not. If either is empty there is no error.
  validate: ({ from, to }) => ({ to: from && to && to <= from ? '送电时间 必须晚于停电时间' : undefined }),
  onSubmit: async ({ submit }) => {
    await new Promise(resolve => setTimeout(resolve, 1500));
    // Saving returns before the flag is set, so it does not use up the one refusal. The flag lives
    // at module level, so later sends keep succeeding even after the page is mounted again.
    if (submit === 'save' || isRefused) return;
    isRefused = true;
    throw asNoticeError('该工作票已被他人处理');
  },
});

// Runs on import, ahead of the page's first render. 'RISK' must match the codeType of the 风险等级
// row, and each name doubles as its value.
store.dispatch(
  loadCodes.fulfilled(
    ['低', '中', '高'].map(name => ({ name, value: name })),
    '',
    'RISK',
  ),
);

export const Surroundings = ({ children }: { children: ReactNode }) => (
  <SignedIn>
    <Form form={form}>{children}</Form>
  </SignedIn>
);

export default () => (
  <Surroundings>
    <Stack.Screen options={{ ...defaultSolidHeaderStackOptions, title: '停电工作票' }} />
    <FormHeader form={form} />
    <SafeInputScrollView>
      {Object.entries(groups).map(([title, rows]) => (
        <FormRows key={title} title={title} rows={rows} />
      ))}
    </SafeInputScrollView>
  </Surroundings>
);
