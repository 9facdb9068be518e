/*
 * Shows the submitted texts as chips, in the order in which they were first added, and hands a
 * pressed one to onItemPress. The texts are read straight from the store, so clearing them there
 * turns this into the empty picture.
 */
import { ScrollView, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { background, darkText, lightText } from '~/core/kit/colors';
import { Empty } from '~/core/kit/Empty';
import { List } from '~/core/kit/List';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';
import { useAppDispatch, useAppSelector } from '~/core/store/hooks';
import picture from '~/img/search.png';

import { removeSearchHistory } from '../slice';

export function SearchHistory({ onItemPress }: { onItemPress: (text: string) => void }) {
  const dispatch = useAppDispatch();
  const history = useAppSelector(({ device }) => device.history.search);
  if (!history.length) return <Empty image={picture} />;
  // A text can serve as its chip's key because the reducer adds none twice. With taps handled
  // while the keyboard is up, a chip reacts to the first press instead of that press only closing
  // the keyboard.
  return (
    <ScrollView keyboardShouldPersistTaps="handled">
      <List hideTopDivider hideBottomDivider>
        <Text style={styles.heading}>搜索历史</Text>
        <View style={styles.chips}>
          {history.map(text => (
            <TouchableView key={text} role="button" onPress={() => onItemPress(text)} style={styles.chip}>
              <Text style={styles.chipText}>{text}</Text>
            </TouchableView>
          ))}
        </View>
        <Button type="clear" title="清空搜索历史" onPress={() => dispatch(removeSearchHistory())} />
      </List>
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  heading: { paddingHorizontal: 16, paddingVertical: 12, fontSize: 14, color: lightText },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 10, padding: 16 },
  chip: { maxWidth: '100%', paddingHorizontal: 12, paddingVertical: 6, borderRadius: 15, backgroundColor: background },
  chipText: { fontSize: 14, color: darkText },
});
