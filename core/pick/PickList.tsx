/*
 * Shows the items from the handed options as a list, narrows them by typed text and answers with
 * what was picked. Items pass from `useGrowingList` through the filter into `shown`, which the
 * rows draw, while the selection holds item objects apart from it, so filtering does not drop a
 * picked item. Changes to the selection go through the navigation params; the header button, or a
 * tap on an unmarked row in single mode, ends with `finish`.
 */
import type { FlashListRef } from '@shopify/flash-list';
import { Stack } from 'expo-router';
import { useEffect, useMemo, useRef, useState } from 'react';

import { AutoOffsetKeyboardAvoidingView } from '~/core/kit/AutoOffsetKeyboardAvoidingView';
import { Empty } from '~/core/kit/Empty';
import { HeaderAction } from '~/core/kit/HeaderAction';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { ListItem } from '~/core/kit/ListItem';
import { SearchBar } from '~/core/kit/SearchBar';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { useNavigation } from '~/core/navigation/navigation';
import { useHandedParams } from '~/core/navigation/params';

import { useAnswer } from './pickerAnswer';
import { extractorsFor, findTargetIndex } from './pickListItems';
import { useGrowingList } from './useGrowingList';
import type { PickListOptions } from './usePickList';

type Options = PickListOptions<unknown> & { selectedItems?: readonly unknown[] };

/** Lets the user pick one item of a list, or several. Opened with `usePickList`. */
export function PickList() {
  const styles = useThemedStyles(pickListStyles, []);
  const navigation = useNavigation();
  const options = useHandedParams<Options>() ?? {};
  const { title = '选择', multiple = false, filter, filterPlaceholder = '输入名称过滤', keyExtractor, titleExtractor } = options;
  const { items, isLoading, error, loadMore, retry } = useGrowingList(options);
  const [first] = items;
  const { keyOf, titleOf } = useMemo(() => extractorsFor(first, { keyExtractor, titleExtractor }), [first, keyExtractor, titleExtractor]);

  const [text, setText] = useState<string>();
  // Unless the options decide, the bar appears from the eleventh item on, also when later loading
  // brings the count there.
  const filterEnabled = options.filterEnabled ?? items.length > 10;
  const shown = useMemo(() => {
    if (!filterEnabled) return items;
    // A caller's filter also runs before anything is typed, with `text` undefined.
    if (filter) return filter(text, items);
    return text ? items.filter((item, index) => titleOf(item, index).includes(text)) : items;
  }, [filterEnabled, filter, items, text, titleOf]);

  // Runs on the first render only, so items loaded later neither join this selection nor move the
  // opening row.
  const [atOpening] = useState(() => {
    const find = (target: unknown) => findTargetIndex(items, target, keyOf);
    const selected = (options.selected ?? []).map(find).filter(index => index >= 0);
    // `initial` goes first and the selected items stand in for it: if it yields -1 and a selected
    // item sits at 4, then with nothing filtered out the rows are -1 and 4, and the list opens at
    // 4.
    const wanted = options.initial === undefined ? selected : [find(options.initial), ...selected];
    const rows = wanted.map(index => (shown === items ? index : shown.indexOf(items[index])));
    return { selected: selected.map(index => items[index]), row: rows.find(row => row >= 0) };
  });
  // Until `press` has written `selectedItems`, the selection found at opening counts. An empty
  // array written there still wins, so unmarking the last item does not bring the old selection
  // back.
  const selection = options.selectedItems ?? atOpening.selected;
  const answer = useAnswer();
  // The caller gets a copy, not the selection array itself. The header button is disabled while
  // nothing is selected, so it does not pass an empty list.
  const finish = (picked: readonly unknown[]) => answer(() => options.onFinish?.([...picked]));
  const press = (item: unknown) => {
    // Items are compared by identity, not by key. A tap on a marked item unmarks it, even in
    // single mode, where a tap on an unmarked one answers at once.
    if (selection.includes(item)) navigation.setParams({ selectedItems: selection.filter(other => other !== item) });
    else if (multiple) navigation.setParams({ selectedItems: [...selection, item] });
    else finish([item]);
  };

  const list = useRef<FlashListRef<unknown>>(null);
  // An offset kept from a longer list could lie beyond the filtered rows, so each change of the
  // text returns to the top.
  const filterBy = (typed: string) => {
    setText(typed);
    list.current?.scrollToOffset({ offset: 0, animated: false });
  };

  // A list that opens empty has no end to reach.
  useEffect(() => {
    if (!items.length) loadMore();
  }, []); // oxlint-disable-line react/exhaustive-deps

  return (
    <AutoOffsetKeyboardAvoidingView behavior="padding" style={styles.screen}>
      <Stack.Screen options={{ title, headerRight: () => <Finish disabled={!selection.length} onPress={() => finish(selection)} /> }} />
      {filterEnabled && (
        <SearchBar
          value={text}
          placeholder={filterPlaceholder}
          onChangeText={filterBy}
          clearButtonMode="always"
          showCancelButton={false}
          style={styles.filter}
        />
      )}
      <VirtualList
        ref={list}
        data={shown}
        extraData={selection}
        renderItem={({ item, index }) => (
          <ListItem
            title={titleOf(item, index)}
            mutipleLine
            divider="bottom"
            rightIcon={selection.includes(item) ? checkMark : undefined}
            aria-selected={selection.includes(item)}
            onPress={() => press(item)}
            style={styles.row}
          />
        )}
        initialScrollIndex={text === undefined ? atOpening.row : undefined}
        keyboardDismissMode="on-drag"
        onEndReached={loadMore}
        ListEmptyComponent={isLoading || error ? null : <Empty text={text ? '没有匹配的选项' : '没有数据'} />}
        ListFooterComponent={isLoading || error ? <Empty loading={isLoading} error={error} onRetry={retry} style={styles.footer} /> : null}
      />
    </AutoOffsetKeyboardAvoidingView>
  );
}

const checkMark = { type: LegacyIonicons, name: 'ios-checkmark', color: 'primary', size: 'xl' } as const;

const Finish = (props: { disabled: boolean; onPress: () => void }) => <HeaderAction {...props} title="完成" />;

const pickListStyles = styleFactory(theme => ({
  screen: { flex: 1, backgroundColor: theme.fill_base },
  filter: {
    height: 40,
    paddingVertical: 6,
    zIndex: 1,
    shadowColor: 'black',
    shadowOpacity: 0.1,
    shadowRadius: 3,
    shadowOffset: { width: 0, height: 1 },
    elevation: 2,
  },
  // A longer title than fits takes a second line, and the row grows with it.
  row: { minHeight: 44, paddingVertical: 4 },
  footer: { minHeight: 44, paddingTop: theme.v_spacing_md },
}));
