import { useCallback, useRef, useState, type ReactNode } from 'react';
import { View, type StyleProp, type ViewStyle } from 'react-native';

import { SearchBar } from '~/core/kit/SearchBar';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { SpeechRecognizerOverlayer, type SpeechRecognizerOverlayerProps } from '~/core/speech/SpeechRecognizerOverlayer';
import { useFunc } from '~/core/tools/reactHooks';
import type { TreeNodeFilter } from '~/core/tree/descriptor';
import { getMatchResult } from '~/core/tree/matchTree';
import type { TreeState } from '~/core/tree/TreeState';

interface Search {
  searchText?: string;
  searching: boolean;
  /** The search decides what is open, until the user opens or closes a node. */
  expandControlled: boolean;
  /** The nodes that match and all above them. */
  matchedPathKeySet?: ReadonlySet<string>;
  expandedKeys?: readonly string[];
}

/** What the tree inside is to be given, beside the state of the search. */
export interface TreeSearch<D = unknown> extends Search {
  onTreeStateChange: (state: TreeState<D>) => void;
  filter: TreeNodeFilter<D>;
  onNodeExpand: () => void;
}

type OverlayProps = Omit<
  SpeechRecognizerOverlayerProps,
  'children' | 'onRecognize' | 'searchText' | 'onStartRecognizer' | 'hideFollowKeyboard'
>;

export interface TreeSearchOverlayProps<D = unknown> extends OverlayProps {
  /** `submitted` tells a finished search from one that is being typed. */
  onSearch?: (text: string, submitted?: boolean) => void;
  onCancel?: () => void;
  contentContainerStyle?: StyleProp<ViewStyle>;
  children: (search: TreeSearch<D>) => ReactNode;
}

function withMatches<D>(search: Search, tree: TreeState<D> | undefined): Search {
  if (!tree || !search.searchText) return { ...search, matchedPathKeySet: undefined };
  const { paths, ancestors } = getMatchResult(tree, search.searchText);
  return { ...search, matchedPathKeySet: paths, expandedKeys: search.expandControlled ? [...ancestors] : search.expandedKeys };
}

/** A search bar above a tree: it narrows the tree to the nodes whose names hold the text, and opens the way to them. */
export function TreeSearchOverlay<D = unknown>({
  onSearch,
  onCancel,
  contentContainerStyle,
  children,
  ...props
}: TreeSearchOverlayProps<D>) {
  const [state, setState] = useState<Search>({ searching: false, expandControlled: false });
  const tree = useRef<TreeState<D>>(undefined);

  const setText = (searchText?: string) =>
    setState(withMatches({ ...state, searchText, searching: !!searchText, expandControlled: !!searchText }, tree.current));
  const search = (text: string, submitted?: boolean) => {
    setText(text);
    onSearch?.(text, submitted);
  };
  const onTreeStateChange = useFunc((next: TreeState<D>) => {
    tree.current = next;
    if (state.searching) setState(withMatches(state, next));
  });
  const onNodeExpand = useFunc(() => setState({ ...state, expandedKeys: undefined, expandControlled: false }));

  const { matchedPathKeySet: matched } = state;
  const filter = useCallback<TreeNodeFilter<D>>(node => !matched || matched.has(node.key), [matched]);

  return (
    <SpeechRecognizerOverlayer
      {...props}
      hideFollowKeyboard
      onStartRecognizer={writeDigits}
      onRecognize={search}
      searchText={state.searchText}
    >
      <SearchBar
        value={state.searchText ?? ''}
        onChangeText={text => search(text)}
        onSearch={event => search(event.nativeEvent.text, true)}
        onCancel={() => {
          setText();
          onCancel?.();
        }}
        style={styles.bar}
      />
      <View style={StyleSheet.compose<ViewStyle>(styles.fill, contentContainerStyle)}>
        {children({ ...state, onTreeStateChange, filter, onNodeExpand })}
      </View>
    </SpeechRecognizerOverlayer>
  );
}

/** Names are written with digits, also when their numbers are spoken. */
const writeDigits = () => ({ enable_inverse_text_normalization: true });

const styles = StyleSheet.create({
  fill: { flex: 1 },
  bar: { zIndex: 1, boxShadow: '0 1px 4px rgba(0,0,0,0.15)' },
});
