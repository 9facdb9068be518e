import { mapValues } from 'es-toolkit';

import {
  getMeasureItemsOfPhaseGroup,
  MonitorMeasureSection,
  warning,
  type MeasureItem,
  type MeasurePhaseGroup,
  type MeasureValueFormat,
} from './measureItem';

/** 0 for an open breaker, 1 for a closed one. Of a concentrator or a meter it is the link, 0 for online. */
export const STATE_TAG = 'GEN_STATE';

/** A device that has this tag in its configuration can be switched from afar. */
export const REMOTE_CONTROL_TAG = 'GEN_unictrl';

const formatBreakerState: MeasureValueFormat = value => (value === 0 ? warning('断开') : value === 1 ? '闭合' : undefined);

/** The classes of devices whose state is their link: concentrators and meters. */
export const LINKED_CLASSES: readonly unknown[] = ['COMMTERM', 'COMMMETER'];

/** Stands in for the breaker's state at such a device. */
export const linkStateItem: MeasureItem = {
  key: STATE_TAG,
  name: '通讯状态',
  section: 'status',
  format: value => (value == null ? undefined : value === 0 ? '在线' : warning('离线')),
};

export const MonitorMeasurePhaseGroupList: readonly (MeasurePhaseGroup & { section: MonitorMeasureSection })[] = [
  { name: '电压', prefix: 'GEN_U', unit: 'V', section: 'voltage', t: false },
  { name: '电流', prefix: 'GEN_I', unit: 'A', section: 'electricity', t: false },
  { name: '有功功率', prefix: 'GEN_P', unit: 'kW', section: 'active_power' },
  { name: '无功功率', prefix: 'GEN_Q', unit: 'kVar', section: 'reactive_power' },
  { name: '视在功率', prefix: 'GEN_S', unit: 'kVA', section: 'apparent_power' },
  { name: '功率因数', prefix: 'GEN_PF', section: 'power_factor' },
];

/** The standard measurements; which of them a device reports is told by its replies alone. */
export const MonitorMeasureItemList: readonly MeasureItem[] = [
  ...MonitorMeasurePhaseGroupList.flatMap(group => getMeasureItemsOfPhaseGroup(group).map(item => ({ ...item, section: group.section }))),
  { key: 'GEN_SupWh', name: '正向有功电度', unit: 'kWh', section: 'power' },
  { key: 'GEN_SupVArh', name: '正向无功电度', unit: 'kVarh', section: 'power' },
  { key: 'GEN_DmdWh', name: '反向有功电度', unit: 'kWh', section: 'power' },
  { key: 'GEN_DmdVArh', name: '反向无功电度', unit: 'kVarh', section: 'power' },
  { key: 'R1_T', name: 'A相电缆温度', unit: '℃', section: 'status' },
  { key: 'R2_T', name: 'B相电缆温度', unit: '℃', section: 'status' },
  { key: 'R3_T', name: 'C相电缆温度', unit: '℃', section: 'status' },
  { key: 'R4_T', name: '柜内温度（N相）', unit: '℃', section: 'status' },
  { key: 'R1_HR', name: '柜内湿度', unit: 'RH(%)', section: 'status' },
  { key: STATE_TAG, name: '断路器状态', section: 'status', format: formatBreakerState },
  { key: 'GEN_T', name: '环境温度', unit: '℃', section: 'env' },
  { key: 'GEN_HR', name: '环境湿度', unit: 'RH(%)', section: 'env' },
];

export const MonitorMeasureItemMap: Readonly<Record<string, MeasureItem | undefined>> = Object.fromEntries(
  MonitorMeasureItemList.map(item => [item.key, item]),
);

export const MonitorMeasureSectionConfig = mapValues(MonitorMeasureSection, section => ({
  items: MonitorMeasureItemList.filter(item => item.section === section),
}));
