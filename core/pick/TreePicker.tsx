import { useState, type ReactElement, type ReactNode } from 'react';
import { ActivityIndicator, ScrollView, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { Button } from '~/core/kit/Button';
import { Empty } from '~/core/kit/Empty';
import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';
import { useKeyboardShowing } from '~/core/kit/useKeyboardShowing';
import type { TreeNodeState } from '~/core/tree/TreeNodeState';

import { TreeSearchOverlay, type TreeSearch } from './TreeSearchOverlay';

const MOST_HITS = 20;
const BUTTON_HEIGHT = 35;

/** Whether the row can be picked: any can unless a kind is named, or several, or a test given. */
export function isPickable<D, Kind extends string>(
  node: TreeNodeState<D>,
  kind: Kind,
  pickable?: Kind | readonly Kind[] | ((node: TreeNodeState<D>) => boolean),
) {
  if (typeof pickable === 'function') return pickable(node);
  return pickable === undefined || [pickable].flat().includes(kind);
}

/** The room that a picker's tree leaves below its last row for the "完成" button. */
export function usePickerTreeInset() {
  const { v_spacing_md } = useTheme();
  return BUTTON_HEIGHT + 2 * v_spacing_md + useSafeAreaInsets().bottom;
}

/** What the tree says of the search, in place of rows or below them. */
interface Outcome {
  ListEmptyComponent?: ReactElement | null;
  ListFooterComponent?: ReactElement;
}

interface TreePickerProps<D, Hit> {
  /** Without it and the hits, only the tree itself is searched. */
  onSearch?: (text?: string, submitted?: boolean) => void;
  /** Whether a search starts out hiding the rest of the tree. */
  filterSearchResult?: boolean;
  /** What the server found and the tree does not reach yet, drawn as `PendingHit`. */
  hits?: readonly Hit[];
  renderHit?: (hit: Hit) => ReactNode;
  isSearching?: boolean;
  /** The text that the server could not be asked for. */
  failed?: string;
  /** The button is there once something that can be handed over is picked. */
  onComplete?: () => void;
  isWaiting?: boolean;
  /** The tree, which takes what `outcome` holds; without `filter` it shows everything. */
  children: (search: Omit<TreeSearch<D>, 'filter'> & Partial<Pick<TreeSearch<D>, 'filter'>> & { outcome: Outcome }) => ReactNode;
}

/** The screen of a picker that shows a tree: the search above it, what else was found beside it, and "完成" below. */
export function TreePicker<D, Hit>({
  onSearch,
  filterSearchResult = true,
  hits = [],
  renderHit,
  isSearching,
  failed,
  onComplete,
  isWaiting,
  children,
}: TreePickerProps<D, Hit>) {
  const styles = useThemedStyles(pickerStyles, []);
  const [isFiltered, setFiltered] = useState(filterSearchResult);
  const isKeyboardShowing = useKeyboardShowing();
  const { bottom } = useSafeAreaInsets();
  const outcome: Outcome = {
    // An empty tree is no answer while hits stand beside it, or the search has failed.
    ...((isSearching || hits.length > 0 || failed !== undefined) && { ListEmptyComponent: isSearching ? <Empty loading /> : null }),
    // Below the rows that match all the same.
    ...(failed !== undefined && { ListFooterComponent: <Empty text="搜索失败" onRetry={() => onSearch?.(failed, true)} /> }),
  };
  return (
    <TreeSearchOverlay<D> onSearch={onSearch} onCancel={() => onSearch?.()} style={styles.screen}>
      {({ filter, ...search }) => (
        <>
          {children({ ...search, outcome, filter: isFiltered ? filter : undefined })}
          <View pointerEvents="box-none" style={StyleSheet.absoluteFill}>
            <View pointerEvents="box-none" style={styles.found}>
              {search.searching && (
                <TouchableView
                  role="button"
                  aria-label={isFiltered ? '显示全部' : '只看匹配项'}
                  hitSlop={6}
                  onPress={() => setFiltered(!isFiltered)}
                  style={styles.toggle}
                >
                  <Icon type={LegacyIonicons} name={isFiltered ? 'ios-menu' : 'ios-funnel'} size={20} />
                </TouchableView>
              )}
              {renderHit && hits.length > 0 && (
                <ScrollView style={styles.hits} contentContainerStyle={styles.hitList} keyboardShouldPersistTaps="handled">
                  {hits.slice(0, MOST_HITS).map(renderHit)}
                </ScrollView>
              )}
            </View>
            {onComplete && !isKeyboardShowing && (
              <Button
                title="完成"
                loading={isWaiting}
                disabled={isWaiting}
                onPress={onComplete}
                style={[styles.complete, { marginBottom: bottom + styles.complete.marginVertical }]}
              />
            )}
          </View>
        </>
      )}
    </TreeSearchOverlay>
  );
}

/** Something found that the tree does not reach yet; a tap loads the way to it. */
export function PendingHit({ name, loading, onPress }: { name: string; loading: boolean; onPress: () => void }) {
  const styles = useThemedStyles(pickerStyles, []);
  const { brand_primary } = useTheme();
  return (
    <TouchableView role="button" onPress={onPress} style={styles.hit}>
      <Text numberOfLines={2} style={styles.hitName}>
        {name}
      </Text>
      {loading && <ActivityIndicator size="small" color={brand_primary} />}
    </TouchableView>
  );
}

const raised = { boxShadow: '0 1px 4px rgba(0,0,0,0.2)' };

const pickerStyles = styleFactory(theme => ({
  screen: { backgroundColor: theme.fill_base },
  found: { flex: 1, flexDirection: 'row', justifyContent: 'flex-end', alignItems: 'flex-start' },
  toggle: {
    margin: theme.h_spacing_sm,
    padding: 8,
    borderRadius: 18,
    backgroundColor: theme.fill_base,
    ...raised,
  },
  hits: { width: '35%', maxHeight: '100%', flexGrow: 0 },
  hitList: { padding: theme.h_spacing_sm, gap: theme.v_spacing_sm },
  hit: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 36,
    paddingHorizontal: theme.h_spacing_sm,
    paddingVertical: 4,
    borderRadius: theme.radius_md,
    backgroundColor: theme.fill_base,
    ...raised,
  },
  hitName: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
  complete: { height: BUTTON_HEIGHT, minHeight: BUTTON_HEIGHT, marginHorizontal: theme.h_spacing_lg, marginVertical: theme.v_spacing_md },
}));
