import { ModelTreePicker } from '~/core/energy/ModelTreePicker';
import { Picker, type PickerProps } from '~/core/form/Picker';
import { useNavigation } from '~/core/navigation/navigation';

import { departmentTree, systemTree, type ServedTree } from '../state/tree';
import { useArchitectureBuild, useTreeChoice } from './treeChoices';

// Each shows and sets the node of its tree for the whole area.

type Props = Pick<PickerProps, 'style'>;

export function ArchitectureBuildPicker(props: Props) {
  const [node, choose] = useArchitectureBuild();
  return <ModelTreePicker treeviewName="SpaceTree" word="选择用能单元" numberOfLines={1} value={node} onValueChange={choose} {...props} />;
}

function ServedTreePicker({ tree, screen, ...box }: Props & { tree: ServedTree; screen: string }) {
  const { navigate } = useNavigation();
  const [node, onSelected] = useTreeChoice(tree);
  const open = () => navigate(screen, { onSelected, defaultSelectedKeys: node && [node.id] });
  return <Picker value={node?.name ?? '选择用能单位'} numberOfLines={1} onPress={open} {...box} />;
}

export const ArchitectureSystemPicker = (props: Props) => <ServedTreePicker tree={systemTree} screen="PickArchitectureSystem" {...props} />;

export const ArchitectureDepartmentPicker = (props: Props) => (
  <ServedTreePicker tree={departmentTree} screen="PickArchitectureDepartment" {...props} />
);
