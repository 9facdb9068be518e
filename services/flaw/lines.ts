import type { ComponentType } from 'react';

import type { OwnFieldProps } from '~/core/fields/FormRows';
import { FieldFactoryPicker } from '~/core/ticket/units/FactoryPickerByDictCode';
import { FieldFactoryPicker as FieldOrgListPicker } from '~/core/ticket/units/OrgListFactoryPicker';
import { useSafeProductionInitFactory, type DefaultUnit } from '~/core/ticket/units/units';

import { distributionCalls, pvCalls, safeProductionCalls, standardCalls, type FlawCalls } from './endpoints';
import type { UnitNode } from './flawValues';
import { useDistributeFactoryInit } from './useDistributeFactoryInit';

/** What the lines of safe production have beyond the distribution line: a unit, classes of devices, review and escalation. */
export interface SafetyColumns {
  UnitField: ComponentType<OwnFieldProps>;
  classCodeType: string;
  /** The tree that devices are picked in: one for all classes, or by the class's code. */
  trees: string | Readonly<Record<string, string>>;
}

/** What differs between the business lines that keep flaws. */
export interface FlawLine {
  calls: FlawCalls;
  /** The screen of one flaw. */
  route: string;
  listTitle: string;
  /** Its flaws are at places that the map can lead to. */
  located?: boolean;
  /** Its list may be opened for one organisation, `orgNo`. */
  listsByOrg?: boolean;
  unit: UnitNode;
  useDefaultUnit: () => readonly [DefaultUnit | undefined, ...unknown[]];
  eliminationTitle: string;
  closesAtEnd?: boolean;
  safety?: SafetyColumns;
}

export const distribution: FlawLine = {
  calls: distributionCalls,
  route: 'Flaw',
  listTitle: '缺陷',
  located: true,
  unit: 'ssyhNode',
  useDefaultUnit: useDistributeFactoryInit,
  eliminationTitle: '消缺',
};

const ofSafety = { listTitle: '缺陷管理', useDefaultUnit: useSafeProductionInitFactory, closesAtEnd: true };

export const safeProduction: FlawLine = {
  ...ofSafety,
  calls: safeProductionCalls,
  route: 'SafeProductionFlaw',
  unit: 'ssyhNodeSafeProduction',
  eliminationTitle: '消缺',
  safety: { UnitField: FieldFactoryPicker, classCodeType: 'AQSCXS_SBLX', trees: { BD: 'BDDeviceManageTree', SD: 'SDDeviceManageTree' } },
};

export const standard: FlawLine = {
  ...ofSafety,
  calls: standardCalls,
  route: 'SafeProductionStandardFlaw',
  unit: 'ssyhNodeSafeProductionStandard',
  eliminationTitle: '待消缺',
  safety: {
    UnitField: FieldOrgListPicker,
    classCodeType: 'SQSCXS_SBLX',
    trees: { BD: 'BDNormDeviceManageTree', PW: 'PWSDDeviceManageTree' },
  },
};

export const pv: FlawLine = {
  ...standard,
  calls: pvCalls,
  route: 'PVFlawDetail',
  listsByOrg: true,
  safety: { UnitField: FieldOrgListPicker, classCodeType: 'SQGFFLAW_SBLX', trees: 'PhotovoltaicDeviceTree2' },
};
