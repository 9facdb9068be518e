import { memo } from 'react';
import { Text, View } from 'react-native';

import { ActivityIndicator } from '~/core/form/ActivityIndicator';
import { Icon } from '~/core/kit/Icon';
import { SimpleListItem } from '~/core/kit/SimpleListItem';
import { SwipeRow } from '~/core/kit/SwipeRow';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { useAppSelector } from '~/core/store/hooks';

import { ModelSelector } from '../state/ModelSelector';
import type { StoredNode } from '../vocabulary';
import { useOpenLevel } from './levelNavigation';
import { useNodeActions } from './useNodeActions';

interface Props {
  treeviewName: string;
  item: StoredNode;
  index: number;
}

export const ModelNodeItem = memo(function ModelNodeItem({ treeviewName, item, index }: Props) {
  const theme = useTheme();
  const styles = useThemedStyles(itemStyles, []);
  const { id, name, className, classDesc, entityId, treeviewNodeId, leaf } = item;
  const context = useAppSelector(state => ModelSelector.treeviewNodeContext(state, treeviewNodeId));
  const isWaiting = useAppSelector(state => ModelSelector.isTreeviewNodeContextLoading(state, treeviewNodeId));
  const { open, remove, prepare, isRemoving } = useNodeActions(treeviewName, item);
  const openLevel = useOpenLevel(treeviewName);
  const isClosed = context && !context.readEnabled && !context.modifyEnabled;

  return (
    <SwipeRow
      id={id}
      radius={theme.radius_lg}
      style={[styles.row, index === 0 && styles.first]}
      deleteDisabled={!treeviewNodeId || (context && !context.removeEnabled)}
      isDeleting={isRemoving}
      onOpening={prepare}
      onDelete={remove}
    >
      <SimpleListItem
        title={name}
        onPress={leaf ? undefined : () => openLevel(id)}
        tag={
          className && entityId ? (
            <TouchableView
              role="button"
              aria-label={`${name}的详细信息`}
              feedback="opacity"
              hitSlop={12}
              disabled={isClosed}
              onPress={open}
            >
              <SimpleListItem.FlagTag text="详细信息" color={isClosed ? theme.color_text_disabled : undefined} style={styles.tag} />
            </TouchableView>
          ) : null
        }
      >
        <View style={styles.line}>
          <Text style={styles.type}>类型：{classDesc}</Text>
          {isWaiting && <ActivityIndicator size="small" />}
          {!leaf && <Icon.Arrow size="md" direction="forward" />}
        </View>
      </SimpleListItem>
    </SwipeRow>
  );
});

const itemStyles = styleFactory(theme => ({
  row: { marginHorizontal: theme.h_spacing_sm, marginBottom: theme.v_spacing_sm },
  first: { marginTop: theme.v_spacing_sm },
  tag: { maxWidth: 120 },
  line: { flexDirection: 'row', alignItems: 'center', height: 24, marginBottom: theme.v_spacing_xs, paddingHorizontal: theme.h_spacing_md },
  type: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_secondary },
}));
