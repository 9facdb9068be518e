/*
 * Shows search bars side by side: one controlled by state, one with its own default text, one
 * without border and cancel button, and one disabled.
 */
import { useRef, useState } from 'react';
import { ScrollView, Text } from 'react-native';

import { Button } from '~/core/kit/Button';
import { SearchBar, type SearchBarHandle } from '~/core/kit/SearchBar';

export default function SearchBars() {
  const [text, setText] = useState('');
  // The button writes to the native input through this ref and never calls `setText` itself, so
  // the text below changes only if the bar reports it through `onChangeText`.
  const bar = useRef<SearchBarHandle>(null);
  return (
    <ScrollView contentContainerStyle={{ gap: 12 }} keyboardShouldPersistTaps="handled">
      <SearchBar value={text} onChangeText={setText} placeholder="输入名称过滤" clearButtonMode="while-editing" ref={bar} />
      <Text testID="told">{text}</Text>
      <Button size="small" title="识别的语音" onPress={() => bar.current?.setNativeProps({ text: '一号配电房' })} />
      <SearchBar defaultValue="变压器" clearButtonMode="always" cancelButtonText="关闭" />
      <SearchBar noBorder showCancelButton={false} />
      <SearchBar disabled placeholder="搜索服务" />
    </ScrollView>
  );
}
