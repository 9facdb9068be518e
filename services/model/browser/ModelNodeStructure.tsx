import type Sheet from '@gorhom/bottom-sheet';
import { useEffect, useMemo, useRef, useState } from 'react';
import { View } from 'react-native';

import { CustomRefreshControl } from '~/core/kit/CustomRefreshControl';
import { SearchBar } from '~/core/kit/SearchBar';
import { NEAR, VirtualList } from '~/core/list/VirtualList';
import { useReadAnew } from '~/core/state/useReadAnew';
import type { RootState } from '~/core/store/AppStore';
import { useAppDispatch, useAppSelector, useShallowEqualSelector } from '~/core/store/hooks';

import { loadTreeviewNodeContext } from '../state/loaders';
import { ModelSelector } from '../state/ModelSelector';
import { ClassSheet, useCollapsedHeight } from './ClassSheet';
import { useLoadLevel, type LevelProps } from './levelNavigation';
import { classesOf, ModelClasses, type ClassEntry } from './ModelClasses';
import { ModelNodeEmpty } from './ModelNodeEmpty';
import { ModelNodeItem } from './ModelNodeItem';
import { ModelNodePath } from './ModelNodePath';

const MOST_WITHOUT_SEARCH = 10;

const selectChildIds = (state: RootState, { treeviewName, id }: LevelProps) =>
  id === undefined ? ModelSelector.nodesIndexs(state, treeviewName) : ModelSelector.node(state, treeviewName, id)?.children;

const selectNodeChildren = (state: RootState, level: LevelProps) =>
  (selectChildIds(state, level) ?? []).flatMap(child => ModelSelector.node(state, level.treeviewName, child) ?? []);

/** The user's rights on a level, loaded when they are missing. */
function useInitNodeContext({ treeviewName, id }: LevelProps) {
  const dispatch = useAppDispatch();
  const treeviewNodeId = useAppSelector(state => ModelSelector.levelNode(state, treeviewName, id)?.treeviewNodeId);
  const context = useAppSelector(state => ModelSelector.treeviewNodeContext(state, treeviewNodeId));
  const isLevelLoading = useAppSelector(state => ModelSelector.nodeAsyncState(state, treeviewName, id)?.loading);
  // After a failure, refreshing the level asks again.
  useEffect(() => {
    if (!context && treeviewNodeId) void dispatch(loadTreeviewNodeContext(treeviewNodeId));
    // oxlint-disable-next-line react/exhaustive-deps
  }, [dispatch, context, treeviewNodeId, isLevelLoading]);
  return context;
}

/** The nodes of one level, with the filters by name and by class. */
export function ModelNodeStructure(level: LevelProps) {
  const { treeviewName, id } = level;
  const load = useLoadLevel(level);
  const nodes = useShallowEqualSelector(state => selectNodeChildren(state, level));
  const { loading: isLoading = false, error } = useAppSelector(state => ModelSelector.nodeAsyncState(state, treeviewName, id)) ?? {};
  const isEmpty = nodes.length === 0;
  useEffect(() => {
    if (isEmpty) load();
  }, [load, isEmpty]);
  useReadAnew(
    useAppSelector(state => selectChildIds(state, level)),
    load,
  );

  const context = useInitNodeContext(level);
  const classes = useMemo(() => classesOf(nodes, context), [nodes, context]);
  const [text, setText] = useState('');
  const [chosen, setChosen] = useState<string>();
  const activeClass = classes.find(({ className }) => className === chosen);
  const only = activeClass?.className;
  const shown = useMemo(
    () => nodes.filter(({ name, className }) => (!only || className === only) && (name ?? '').includes(text)),
    [nodes, only, text],
  );

  const sheet = useRef<Sheet>(null);
  const toggleClass = ({ className }: ClassEntry) => {
    setChosen(className === only ? undefined : className);
    sheet.current?.collapse();
  };

  return (
    <View style={{ flex: 1, overflow: 'hidden' }}>
      {/* It stays while it filters, also when the level has shrunk. */}
      {(nodes.length > MOST_WITHOUT_SEARCH || text !== '') && (
        <SearchBar placeholder="输入名称过滤" value={text} onChangeText={setText} clearButtonMode="always" showCancelButton={false} />
      )}
      <ModelNodePath {...level} />
      <View style={{ flex: 1, marginBottom: useCollapsedHeight() }}>
        <VirtualList
          data={shown}
          drawDistance={NEAR}
          keyExtractor={node => String(node.id)}
          // What a row is in the middle of must not pass to another node.
          renderItem={({ item, index }) => <ModelNodeItem key={item.id} treeviewName={treeviewName} item={item} index={index} />}
          ListEmptyComponent={<ModelNodeEmpty {...level} activeClass={activeClass} />}
          refreshControl={<CustomRefreshControl loading={isLoading} error={isEmpty ? undefined : error} onRefresh={load} />}
          keyboardDismissMode="on-drag"
        />
      </View>
      <ClassSheet ref={sheet}>
        <ModelClasses {...level} classes={classes} activeClass={activeClass} onClassPressed={toggleClass} />
      </ClassSheet>
    </View>
  );
}
