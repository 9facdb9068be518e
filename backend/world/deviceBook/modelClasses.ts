/*
 * Maps the class name of a device to its caption, the classes that users may add under it and the
 * panels of its form. Model lists and panels are built once, when the module loads, so devices of
 * a class share the same field objects. A lookup lays the table's entry over a plain default, so
 * that a partial entry, or none, still gives a complete answer.
 */
import type { ClassName } from '../equipment';
import type { Panel } from './ModelField';
import { capacity, makerAndModel, panelsOf, plainPanels, transformerFields, voltageLevel } from './panels';

interface ModelClass {
  caption: string;
  /** What users may add under it. */
  holds: readonly ClassName[];
  /** Its form; the first panel is the public one. */
  panels: Panel[];
}

const switchgear = makerAndModel({ 恒岳电气: ['GGD2', 'GCK1', 'KYN28-12'], 东澜输配电: ['GCS', 'XGN15-12'] });
const breakers = makerAndModel({ 恒岳电气: ['HYM3-250', 'HYW1-2000'], 青禾电器: ['QHM1-400', 'QHV-12'] });
const meters = makerAndModel({ 明衡仪表: ['DTZ-341', 'DTSD-342'], 青禾电器: ['DTZY-71'] });
const inverters = makerAndModel({ 曦源新能源: ['XY-50K', 'XY-110K'], 东澜输配电: ['DL-PV50', 'DL-PV110'] });
/**
 * This replaces the whole rule inside capacity, because the spread there is shallow. The range
 * must therefore be repeated here, and only the duty to fill it in falls away.
 */
const optional = { rule: { minrange: 1, maxrange: 20_000 } };

// prettier-ignore
const classes: Partial<Record<ClassName, Partial<ModelClass>>> = {
  FactoryStation: { caption: '配电房', holds: ['SwitchRoom'], panels: panelsOf([voltageLevel, capacity('装机容量', 'kVA')]) },
  SwitchRoom: { caption: '配电室', holds: ['PowerTransformer', 'Bay', 'SCREEN', 'COMMTERM'] },
  PowerTransformer: { caption: '变压器', panels: panelsOf(transformerFields) },
  Bay: { caption: '开关柜', holds: ['Breaker'], panels: panelsOf([...switchgear, capacity('额定功率', 'kW')]) },
  Breaker: { caption: '断路器', panels: panelsOf([...breakers, capacity('额定功率', 'kW')]) },
  SCREEN: { caption: '屏柜', panels: panelsOf(switchgear) },
  COMMTERM: { caption: '集中器', holds: ['COMMMETER'] },
  COMMMETER: { caption: '电表', panels: panelsOf([...meters, capacity('计量容量', 'kW', optional)]) },
  EpowerSystem: { caption: '光伏电站', holds: ['Inverter', 'Breaker'], panels: panelsOf([capacity('装机容量', 'kWp')]) },
  Inverter: { caption: '逆变器', panels: panelsOf([...inverters, capacity('额定功率', 'kW')]) },
  FaultIndicator: { caption: '故障指示仪' },
  Controller: { caption: '运行设备' },
  ElectricalFireWarningDeviceDtu: { caption: '电气火灾探测器' },
  KingdunFireWarningDevice: { caption: '电气火灾监控器' },
  SiterwellFireWarningDevice: { caption: '电气火灾报警器' },
};

const plain: ModelClass = { caption: '其他设备', holds: [], panels: plainPanels };
/**
 * A map finds no inherited members, so a class name such as "constructor" falls back to the plain
 * form.
 */
const byName = new Map(Object.entries(classes));

/** A class that is not in the table has a plain form. */
export const modelClassOf = (className: string): ModelClass => ({ ...plain, ...byName.get(className) });

/**
 * The order of panels and fields is kept, and demo values depend on it.
 */
export const fieldsOf = (className: string) => modelClassOf(className).panels.flatMap(({ fields }) => fields);
