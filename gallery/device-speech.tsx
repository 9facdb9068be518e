/*
 * Keeps one search text that both speech and typing set, and lists what was recognised, newest
 * first. Typing and cancelling leave that list untouched.
 */
import { useState } from 'react';
import { View } from 'react-native';

import { ListItem } from '~/core/kit/ListItem';
import { SearchBar } from '~/core/kit/SearchBar';
import { SpeechRecognizerOverlayer } from '~/core/speech/SpeechRecognizerOverlayer';

/** A search that is spoken or typed. */
export default function SpeechPage() {
  const [text, setText] = useState('');
  const [heard, setHeard] = useState<string[]>([]);
  return (
    <SpeechRecognizerOverlayer
      style={{ backgroundColor: 'white' }}
      searchText={text}
      onRecognize={said => {
        setText(said);
        // An empty result still gets a row, shown as （空）, although the line above has just emptied
        // the search bar.
        setHeard(known => [said || '（空）', ...known]);
      }}
    >
      <SearchBar value={text} onChangeText={setText} onCancel={() => setText('')} />
      <View>
        {heard.map((said, at) => (
          <ListItem key={at} title={said} divider />
        ))}
      </View>
    </SpeechRecognizerOverlayer>
  );
}
