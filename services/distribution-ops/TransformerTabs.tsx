import { Image, Text, View } from 'react-native';

import { accent, darkText } from '~/core/kit/colors';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { StyleSheet } from '~/core/kit/StyleSheet';

import type { Transformer } from './endpoints';

function TransformerPage({ edrl = '--', xh = '--', sccj = '--', fzl = '--' }: Transformer) {
  return (
    <View style={styles.page}>
      <Image source={require('./img/ic_transformer_big.png')} />
      <View style={styles.facts}>
        <View style={styles.top}>
          <Text style={styles.fact}>{`容量：${edrl}(kVA)`}</Text>
          <Text style={[styles.fact, styles.rate]}>{`负载率：${fzl}%`}</Text>
        </View>
        <Text style={styles.fact}>{`型号：${xh}`}</Text>
        <Text style={styles.fact}>{`厂家：${sccj}`}</Text>
      </View>
    </View>
  );
}

export const TransformerTabs = ({ transformers }: { transformers: readonly Transformer[] }) => (
  <View style={styles.tabs}>
    <CommonTabView
      scrollEnabled
      routes={transformers.map(transformer => ({ key: transformer.id, title: transformer.name, transformer }))}
      renderScene={({ route }) => <TransformerPage {...route.transformer} />}
    />
  </View>
);

const styles = StyleSheet.create({
  tabs: { height: 156 },
  page: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 12, paddingHorizontal: 12 },
  facts: { flex: 1, gap: 6 },
  top: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  fact: { fontSize: 14, color: darkText },
  rate: { color: accent },
});
