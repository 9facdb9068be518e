import type { Row } from '~/core/fields/FormRows';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { FieldFactoryPicker } from '~/core/ticket/units/OrgListFactoryPicker';
import { TO_THE_MINUTE } from '~/core/workflow/defaults';

const emptyMark = <LegacyIonicons name="ios-information-circle-outline" size={24} color="#ff0000" testID="empty-mark" />;

const shiftEnd = (label: string, name: string): Row => ({
  label,
  name,
  control: 'date',
  type: 'datetime',
  withSeconds: true,
  storedAs: TO_THE_MINUTE,
});

const longLabel = { width: 128 };

const sections = {
  xsgz: '巡视工作',
  sbqxqk: '设备缺陷情况',
  gzpzxqk: '工作票执行情况',
  dzczqk: '倒闸操作情况',
  sgtzjclqk: '事故跳闸及处理情况',
  gzjycqk: '故障及异常情况',
  yljdxqk: '遗留接地线（接地刀闸）情况',
  jsyssyqk: '解锁钥匙使用情况',
  sbwhqk: '设备维护情况',
  qt: '其他',
};

/** `extraImage` stands in each input that has been left empty. */
function rowsWith(extraImage?: typeof emptyMark): Record<'basics' | 'records', Row[]> {
  return {
    basics: [
      { label: '电网单位', name: 'factoryDict', control: 'own', Field: FieldFactoryPicker, disabled: true },
      { label: '填报人', name: 'tbrNode', control: 'person', type: 'USER', disabled: true },
      { label: '填报时间', name: 'tbTime', control: 'date', type: 'datetime', withSeconds: true, disabled: true },
      { label: '运维班', name: 'ywb', extraImage },
      { label: '日期', name: 'rq', control: 'date', type: 'date' },
      { label: '星期', name: 'xq', editable: false },
      { label: '天气', name: 'tq', extraImage },
      shiftEnd('当值接班终了时间', 'twJssj'),
      shiftEnd('当值交班终了时间', 'pwJssj'),
      { label: '交班人', name: 'pwr', extraImage },
      { label: '接班人', name: 'twr', extraImage },
      { label: '运方变化', name: 'yfbh', multiline: true, extraImage },
    ],
    records: Object.entries(sections).map(([name, title], at) => ({
      label: `${at + 1}、${title}`,
      name,
      labelStyle: longLabel,
      multiline: true,
      maxLength: 1000,
      extraImage,
    })),
  };
}

export const editedRows = rowsWith(emptyMark);
export const readRows = rowsWith();
