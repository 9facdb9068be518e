/*
 * Holds the typed text and switches on it: with a text the list of hits is drawn, without one the
 * history. Each change goes to the store as a search request, while the list matches the same text
 * against the loaded tree. Pressed hits, the search key and history entries all end in choose,
 * which calls onSubmit and may leave the screen.
 */
import { Stack } from 'expo-router';
import { useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { SearchBar } from '~/core/kit/SearchBar';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useTheme } from '~/core/kit/ThemeProvider';
import { useNavigation } from '~/core/navigation/navigation';
import { useAppDispatch } from '~/core/store/hooks';

import { DefaultTreeviewName } from '../../deviceNode';
import { addSearchHistory, requestDeviceSearch } from '../slice';
import { DeviceSearchList, type HitChoice } from './DeviceSearchList';
import { SearchHistory } from './SearchHistory';

export interface DeviceSearchProps {
  treeViewName?: string;
  searchPlaceholder?: string;
  /** Gets the text, and with it the hit if one was pressed. A true result closes the screen. */
  onSubmit?: (choice: HitChoice & { text: string }) => unknown;
}

/** Searches the loaded tree and the server at once. A route's parameters win over its properties. */
export function DeviceSearch(own: DeviceSearchProps) {
  const { getParam, getHandedParam, goBack } = useNavigation();
  // With neither callback a choice has no effect, though a submitted text still enters the
  // history.
  const onSubmit = getHandedParam<DeviceSearchProps['onSubmit']>('onSubmit') ?? own.onSubmit;
  const dispatch = useAppDispatch();
  const { color_navigation_header: backgroundColor } = useTheme();
  const { top } = useSafeAreaInsets();
  const [matchText, setMatchText] = useState('');

  function change(text: string) {
    setMatchText(text);
    dispatch(requestDeviceSearch({ text: text || undefined }));
  }
  function choose(text: string, hit?: HitChoice) {
    // A callback that returns nothing keeps the screen open. A promise counts as true, so an async
    // callback closes it without waiting for the outcome.
    if (onSubmit?.({ text, ...hit })) goBack();
  }
  // Serves the search key and the history entries. A pressed hit bypasses it, so its text is not
  // recorded; nor is an empty text, though onSubmit still gets that one.
  function submit(text: string) {
    choose(text);
    if (text) dispatch(addSearchHistory(text));
  }

  return (
    <View style={styles.page}>
      <Stack.Screen options={{ headerShown: false }} />
      <SearchBar
        autoFocus
        showCancelButton
        cancelButtonColor="white"
        clearButtonMode="always"
        placeholder={getParam('searchPlaceholder', own.searchPlaceholder ?? '搜索设备')}
        value={matchText}
        onChangeText={change}
        onSearch={() => submit(matchText)}
        onCancel={goBack}
        style={{ paddingTop: top + BAR_INSET, paddingBottom: BAR_INSET, backgroundColor }}
      />
      {matchText ? (
        <DeviceSearchList
          treeViewName={getParam('treeViewName', own.treeViewName ?? DefaultTreeviewName)}
          matchText={matchText}
          onPress={hit => choose(matchText, hit)}
        />
      ) : (
        <SearchHistory onItemPress={submit} />
      )}
    </View>
  );
}

/** Makes the bar as high as a header. */
const BAR_INSET = 14;

const styles = StyleSheet.create({ page: { flex: 1, backgroundColor: 'white' } });
