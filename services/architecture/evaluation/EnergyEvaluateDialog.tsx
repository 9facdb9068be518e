import { useRef, useState } from 'react';
import { Pressable, ScrollView, View } from 'react-native';

import { usePanel } from '~/core/device/back';
import { Button } from '~/core/kit/Button';
import { coverBackground } from '~/core/kit/colors';
import { Messager } from '~/core/kit/Messager';
import { Row } from '~/core/kit/Row';
import { StyleSheet } from '~/core/kit/StyleSheet';

import { EnergyEvaluateItem } from './EnergyEvaluateItem';
import { entryOf, evaluationOf, INCOMPLETE, isComplete, meanEvaluation, type Evaluation } from './evaluation';

interface Props {
  onSubmit: (mean: Evaluation) => void;
  onDismiss: () => void;
}

/** The buildings of a complex. It covers its own screen only, so that pick lists can open above it; and stands high, clear of the keyboard. */
export function EnergyEvaluateDialog({ onSubmit, onDismiss }: Props) {
  usePanel(true, onDismiss);
  const [entries, setEntries] = useState(() => [entryOf()]);
  const list = useRef<ScrollView>(null);
  const submit = () => {
    const all = entries.map(evaluationOf);
    if (all.every(isComplete)) onSubmit(meanEvaluation(all));
    else Messager.info(INCOMPLETE);
  };
  return (
    <View style={StyleSheet.absoluteFill}>
      <Pressable aria-label="关闭" onPress={onDismiss} style={styles.mask} />
      <View role="dialog" style={styles.box}>
        <ScrollView
          ref={list}
          keyboardShouldPersistTaps="handled"
          onContentSizeChange={() => list.current?.scrollToEnd()}
          style={styles.list}
          contentContainerStyle={styles.entries}
        >
          {entries.map((entry, at) => (
            <EnergyEvaluateItem
              key={at}
              disableComprehensive
              value={entry}
              onValueChange={changed => setEntries(known => known.map((one, index) => (index === at ? changed : one)))}
            />
          ))}
        </ScrollView>
        <Row style={styles.steps}>
          <Button type="outline" size="small" title="+" onPress={() => setEntries([...entries, entryOf()])} style={styles.step} />
          <Button
            type="outline"
            size="small"
            title="-"
            disabled={entries.length === 1}
            onPress={() => setEntries(entries.slice(0, -1))}
            style={styles.step}
          />
        </Row>
        <Button title="确定" onPress={submit} />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  mask: { ...StyleSheet.absoluteFill, backgroundColor: coverBackground },
  box: { gap: 12, marginTop: 48, marginHorizontal: 16, padding: 12, borderRadius: 8, backgroundColor: 'white' },
  list: { height: 200, flexGrow: 0 },
  entries: { gap: 20 },
  steps: { justifyContent: 'flex-end', gap: 8 },
  step: { width: 44 },
});
