import { router, useNavigation as useScreen } from 'expo-router';

import { StackActions, useNavigation } from '~/core/navigation/navigation';
import { useAppDispatch, useAppSelector, useAppStore } from '~/core/store/hooks';
import { useFunc } from '~/core/tools/reactHooks';

import { loadModelNodes } from '../state/loadModelNodes';
import { ModelSelector } from '../state/ModelSelector';
import { DefaultTreeviewName, RootNodeKey, type Id } from '../vocabulary';

/** One level of a tree. */
export interface LevelProps {
  treeviewName: string;
  /** Of the node that it stands under; the top level has none. */
  id?: string;
  /** The ids from the top level down to that node, by which a reload of the page finds it again. */
  way?: string;
}

const getModelNodeNavigationKeyOfParam = ({ treeviewName = DefaultTreeviewName, id = RootNodeKey }: Partial<LevelProps> = {}) =>
  `ModelNode_${treeviewName}_${id}`;

/** Each level has a screen of its own: this returns to it where it is open, and else opens it above. */
export function useOpenLevel(treeviewName: string) {
  const screen = useScreen();
  const { dispatch } = useNavigation();
  const { getState } = useAppStore();
  return useFunc((id: Id) => {
    if (!screen.isFocused()) return;
    const path = ModelSelector.path(getState(), treeviewName, String(id));
    const params = { treeviewName, id: String(id), way: path.map(node => node.id).join(' ') };
    const key = getModelNodeNavigationKeyOfParam(params);
    const above = [...(screen.getState()?.routes ?? [])]
      .reverse()
      .findIndex(route => route.name.endsWith('ModelNode') && getModelNodeNavigationKeyOfParam(route.params) === key);
    if (above < 0) dispatch(StackActions.push({ routeName: 'ModelNode', params }));
    else if (above > 0) router.dismiss(above);
  });
}

/** Loads the nodes of a level, whether or not the store has them. */
export function useLoadLevel({ treeviewName, id, way }: LevelProps) {
  const dispatch = useAppDispatch();
  return useFunc(() => void dispatch(loadModelNodes(treeviewName, id, way?.split(' '))));
}

/** Opens the editor for a new entity on a level, or for a copy. The top level has no entity that could take one. */
export function useAddNewEntity({ treeviewName, id }: LevelProps) {
  const { navigate } = useNavigation();
  const parent = useAppSelector(state => ModelSelector.node(state, treeviewName, id));
  return (className: string, classDesc: string, source?: { entityId: Id; name?: string }) => {
    if (!parent?.entityId || !parent.className) return;
    const copy = source && { sourceEntityId: source.entityId, sourceEntityName: source.name };
    navigate('ModelEntity', { className, classDesc, parentId: parent.entityId, parentClassName: parent.className, ...copy });
  };
}
