import { Stack } from 'expo-router';
import { useEffect, useMemo, useRef, useState } from 'react';
import { Text, useWindowDimensions } from 'react-native';

import { Empty } from '~/core/kit/Empty';
import { ListItem } from '~/core/kit/ListItem';
import { SearchBar, type SearchBarHandle, type SearchBarProps } from '~/core/kit/SearchBar';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { VirtualList } from '~/core/list/VirtualList';
import { goBack, useNavigationParam } from '~/core/navigation/navigation';
import { SpeechRecognizerOverlayer } from '~/core/speech/SpeechRecognizerOverlayer';

import { type SearchResultEntry, useHomeSearch } from './useHomeSearch';

/** What the platform leaves free on both sides of a title. */
const HEADER_MARGIN = 32;

type Row = string | SearchResultEntry;

/** The entries in their order, each section under its name. */
const withHeaders = (entries: readonly SearchResultEntry[]): readonly Row[] =>
  entries.flatMap((entry, at) => (entry.section === entries[at - 1]?.section ? [entry] : [entry.section, entry]));

const keyOf = (row: Row) => (typeof row === 'string' ? row : row.key);
const typeOf = (row: Row) => typeof row;

/** One search for everything that can be opened from the home, typed or spoken. */
export function Search() {
  const styles = useThemedStyles(screenStyles);
  const given = useNavigationParam<string>('speechRecognizedValue') ?? '';
  const { search, searchText, services, others, isSearching, failed } = useHomeSearch();
  const bar = useRef<SearchBarHandle>(null);
  const [first] = useState(given);
  useEffect(() => {
    if (first) search(first, true);
  }, [first, search]);

  // Made once: each new header is drawn together with the whole stack.
  const options = useMemo(
    () => ({
      headerBackVisible: false,
      headerLeft: () => null,
      headerTitle: () => <HeaderSearchBar ref={bar} defaultValue={first} search={search} />,
    }),
    [first, search],
  );

  const rows = withHeaders([...(services ?? []), ...others]);
  return (
    <SpeechRecognizerOverlayer
      style={styles.page}
      searchText={searchText}
      onRecognize={text => {
        bar.current?.setNativeProps({ text });
        search(text, true);
      }}
    >
      <Stack.Screen options={options} />
      {rows.length ? (
        <VirtualList
          data={rows}
          keyExtractor={keyOf}
          getItemType={typeOf}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.list}
          renderItem={({ item }) => (typeof item === 'string' ? <Text style={styles.section}>{item}</Text> : <Entry entry={item} />)}
        />
      ) : failed ? (
        <Empty text="搜索失败" onRetry={() => search(failed, true)} style={styles.empty} />
      ) : services ? (
        <Empty loading={isSearching} title={isSearching ? undefined : '没有您找的内容'} text="请尝试修改查询内容" style={styles.empty} />
      ) : (
        <Empty image={require('../../img/search.png')} style={styles.empty} />
      )}
    </SpeechRecognizerOverlayer>
  );
}

interface HeaderSearchBarProps extends SearchBarProps {
  search: (text: string, isSubmitted?: boolean) => void;
}

/** In place of the title, and as wide as the header. */
function HeaderSearchBar({ search, ...props }: HeaderSearchBarProps) {
  const { width } = useWindowDimensions();
  return (
    <SearchBar
      autoFocus
      noBorder
      showCancelButton
      cancelButtonColor="white"
      onChangeText={text => search(text)}
      onSearch={({ nativeEvent }) => search(nativeEvent.text, true)}
      onCancel={goBack}
      style={{ width: width - HEADER_MARGIN }}
      {...props}
    />
  );
}

function Entry({ entry: { name, matched, onPress } }: { entry: SearchResultEntry }) {
  const styles = useThemedStyles(screenStyles);
  const [start, end] = matched ?? [0, 0];
  const title = (
    <>
      {name.slice(0, start)}
      <Text style={styles.matched}>{name.slice(start, end)}</Text>
      {name.slice(end)}
    </>
  );
  return <ListItem role="button" title={title} arrow divider onPress={onPress} />;
}

const screenStyles = styleFactory(theme => ({
  page: { backgroundColor: theme.fill_base },
  // The button to speak lies over the end of the list.
  list: { paddingBottom: 60 },
  section: {
    // As far in as the rows' titles.
    paddingHorizontal: theme.h_spacing_md + theme.h_spacing_sm,
    paddingTop: theme.v_spacing_lg,
    paddingBottom: theme.v_spacing_sm,
    fontSize: theme.font_size_base,
    fontWeight: 'bold',
    color: theme.color_text_base,
  },
  matched: { color: theme.brand_important },
  empty: { paddingBottom: 120 },
}));
