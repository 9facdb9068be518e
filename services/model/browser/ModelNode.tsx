import { Stack } from 'expo-router';

import { useUnnormalizeParams } from '~/core/navigation/navigation';
import { useAppSelector } from '~/core/store/hooks';

import { ModelSelector } from '../state/ModelSelector';
import { DefaultTreeviewName } from '../vocabulary';
import type { LevelProps } from './levelNavigation';
import { ModelNodeStructure } from './ModelNodeStructure';

/** One level of the standing book's tree. */
export function ModelNode() {
  const { treeviewName = DefaultTreeviewName, id, way } = useUnnormalizeParams<LevelProps>();
  const name = useAppSelector(state => ModelSelector.node(state, treeviewName, id)?.name);
  return (
    <>
      <Stack.Screen options={{ title: name ?? '设备台账' }} />
      <ModelNodeStructure key={`${treeviewName} ${id}`} treeviewName={treeviewName} id={id} way={way} />
    </>
  );
}
