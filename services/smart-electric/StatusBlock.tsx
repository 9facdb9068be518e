/*
 * Draws one measurement as a gradient block with its name, value and unit, plus a picture of the
 * sensor's state where the code is known. A press hands the whole item back to the parent, which
 * chooses the curve by it.
 */
import { LinearGradient } from 'expo-linear-gradient';
import { memo } from 'react';
import { Image, Text, View } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { TouchableView } from '~/core/kit/TouchableView';

import { sensorStateOf } from './assetStates';
import type { StatusTag } from './FireAssetStatusTags';

interface StatusBlockProps {
  item: StatusTag;
  /**
   * Without a value only the unit is left under the name, as in "B相温度 ℃".
   */
  value?: string | number;
  stateCode?: unknown;
  onPress: (item: StatusTag) => void;
}

/**
 * memo spares the blocks whose reading is unchanged, as long as the parent passes a stable
 * onPress; the detail page passes its state setter.
 */
export const StatusBlock = memo(function StatusBlock({ item, value, stateCode, onPress }: StatusBlockProps) {
  const state = sensorStateOf(stateCode);
  return (
    <TouchableView role="button" onPress={() => onPress(item)} style={styles.fill}>
      <LinearGradient colors={item.gradient} start={{ x: 0, y: 0 }} end={{ x: 1, y: 0 }} style={styles.block}>
        <View style={styles.top}>
          <Text style={styles.small}>{item.name}</Text>
          {state && <Image aria-label={state.word} source={state.picture} />}
        </View>
        <Text numberOfLines={1} adjustsFontSizeToFit style={styles.value}>
          {value}
          <Text style={styles.small}> {item.unit}</Text>
        </Text>
      </LinearGradient>
    </TouchableView>
  );
});

const styles = StyleSheet.create({
  fill: { flex: 1 },
  block: { flex: 1, justifyContent: 'space-between', padding: 9, borderRadius: 5 },
  top: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  small: { fontSize: 13, color: 'white' },
  value: { fontSize: 23, color: 'white' },
});
