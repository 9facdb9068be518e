import type { DeviceFieldValue } from '~/core/equipment/FieldDevicePicker';
import type { OrganizationFieldValue } from '~/core/fields/FieldOrgPicker';
import { codePair, entityPair, type Pair } from '~/core/workflow/pairs';

import type { FlawBean } from './flawBean';

type Nodes<Names extends string, Node> = Partial<Record<Names, Node>>;

/** Where a line's form keeps the unit. All but the first hold a code, and travel with the record. */
export type UnitNode = 'ssyhNode' | 'ssyhNodeSafeProduction' | 'ssyhNodeSafeProductionStandard';

/** A flaw as its form holds it. */
export type FlawValues = FlawBean &
  Nodes<'ssyhNode' | 'sbmcNode' | 'qxsbNode', DeviceFieldValue> &
  Nodes<'tbbmNode' | 'tbrNode' | 'apxqrNode' | 'qxrNode' | 'tjysrNode' | 'ysrNode' | 'bmshrNode' | 'sbshrNode', OrganizationFieldValue> &
  Nodes<
    Exclude<UnitNode, 'ssyhNode'> | `${'flawLevel' | 'xqjg' | 'ysjr' | 'assetType' | 'shFlag' | 'bmshjg' | 'sbFlag' | 'ldshjg'}Node`,
    { value: string; name: string }
  >;

export const pairsOf = (unit: UnitNode): Pair<FlawValues>[] => [
  unit === 'ssyhNode' ? entityPair(unit, 'factoryId', 'factoryName') : codePair(unit, 'factoryId', 'factoryName', { travels: true }),
  entityPair('sbmcNode', 'assetId', 'assetName'),
  entityPair('tbbmNode', 'tbDeptNo', 'tbDeptName'),
  entityPair('tbrNode', 'tbrId', 'tbrName'),
  entityPair('apxqrNode', 'arrangeXqrId', 'arrangeXqrName'),
  entityPair('qxsbNode', 'xqqxAssetId', 'xqqxAssetName'),
  entityPair('qxrNode', 'xqrId', 'xqrName'),
  entityPair('tjysrNode', 'postYsrId', 'postYsrName'),
  entityPair('ysrNode', 'ysrId', 'ysrName'),
  entityPair('bmshrNode', 'bmshrId', 'bmshrName'),
  entityPair('sbshrNode', 'sbshrId', 'sbshrName'),
  codePair('flawLevelNode', 'flawLevel', 'flawLevelName'),
  codePair('xqjgNode', 'xqjg', 'xqjgName'),
  codePair('ysjrNode', 'ysjr', 'ysjrName'),
  codePair('assetTypeNode', 'assetType', 'assetTypeName'),
  codePair('shFlagNode', 'shFlag', 'shFlagName'),
  codePair('bmshjgNode', 'bmshjg', 'bmshjgName'),
  codePair('sbFlagNode', 'sbFlag', 'sbFlagName'),
  codePair('ldshjgNode', 'ldshjg', 'ldshjgName'),
];

export const isReviewed = ({ shFlagNode }: FlawValues) => shFlagNode?.value === 'true';
export const isEscalated = ({ sbFlagNode }: FlawValues) => sbFlagNode?.value === 'true';
