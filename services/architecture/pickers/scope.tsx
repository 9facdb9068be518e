import { useState } from 'react';

import type { AnalysisObject } from '~/core/energy/ModelTreePicker';
import type { PickerProps } from '~/core/form/Picker';
import { SegmentedControl } from '~/core/kit/SegmentedControl';
import type { Prerequisite } from '~/core/state/Prerequisite';

import { ArchitectureBuildPicker, ArchitectureDepartmentPicker, ArchitectureSystemPicker } from './nodePickers';

const SCOPES = [
  { name: '分户', Picker: ArchitectureBuildPicker },
  { name: '分项', Picker: ArchitectureSystemPicker },
  { name: '部门', Picker: ArchitectureDepartmentPicker },
];

type TreeChoice = readonly [node: AnalysisObject | undefined, choose: unknown, lists: readonly Prerequisite[]];

/** Which tree's node a screen is about, of the choices given in the order space, item, department. Another `kind` leads back to the first. */
export function useScope(choices: readonly [TreeChoice, ...TreeChoice[]], kind?: object) {
  const [chosen, setChosen] = useState({ index: 0, kind });
  if (chosen.kind !== kind) setChosen({ index: 0, kind });
  const [node, , lists] = choices[chosen.index] ?? choices[0];
  return { node, lists, index: chosen.index, count: choices.length, choose: (index: number) => setChosen({ index, kind }) };
}

type Scope = ReturnType<typeof useScope>;

export const ScopeSegments = ({ scope: { index, count, choose } }: { scope: Scope }) => (
  <SegmentedControl
    values={SCOPES.slice(0, count).map(scope => scope.name)}
    selectedIndex={index}
    onValueChange={(_, chosen) => choose(chosen)}
    style={{ width: count * 60 }}
  />
);

export function ScopePicker({ scope, style }: { scope: Scope } & Pick<PickerProps, 'style'>) {
  const { Picker } = SCOPES[scope.index]!;
  return <Picker style={style} />;
}

const FAMILIES: Record<string, 'Item' | 'Dept' | undefined> = { Asset_OneSort: 'Item', Asset_TwoSort: 'Item', Dept: 'Dept' };

/** Which methods of the service answer for a node. A unit is a device in all three trees. */
export const familyOf = (node?: AnalysisObject) => (node && FAMILIES[node.className]) ?? 'Device';

/** The methods for items call the node's id by another name. */
export const nodeArgument = (node: AnalysisObject) => (familyOf(node) === 'Item' ? { key: node.id } : { sbid: node.id });
export type NodeQuery = ReturnType<typeof nodeArgument> & { daytype: string; time: string };
