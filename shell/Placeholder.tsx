import { useSegments } from 'expo-router';
import { Pressable, StyleSheet, Text, View } from 'react-native';

import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { appThemeOverrides as theme } from '~/core/kit/theme';
import { goBack } from '~/core/navigation/navigation';

/** Stands in for every screen that is still to come. */
export function Placeholder() {
  // A tab is left by the bar below.
  const isTab = useSegments().some(segment => segment === '(tabs)');
  return (
    <View style={styles.page}>
      <View style={styles.circle}>
        <LegacyIonicons name="ios-construct" size={40} color={theme.brand_primary} />
      </View>
      <Text style={styles.title}>功能建设中</Text>
      <Text style={styles.text}>这个页面正在准备，很快就会和你见面</Text>
      {!isTab && (
        <Pressable accessibilityRole="button" style={styles.button} onPress={goBack}>
          <Text style={styles.back}>返回</Text>
        </Pressable>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, paddingBottom: 72 },
  circle: {
    width: 96,
    height: 96,
    marginBottom: 20,
    borderRadius: 48,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'white',
  },
  title: { fontSize: 18, lineHeight: 26, fontWeight: '600', color: '#333333' },
  text: { marginTop: 8, fontSize: 14, lineHeight: 20, textAlign: 'center', color: '#666666' },
  button: {
    minHeight: 44,
    marginTop: 24,
    paddingHorizontal: 32,
    borderRadius: 22,
    borderWidth: 1,
    borderColor: theme.brand_primary,
    justifyContent: 'center',
  },
  back: { fontSize: 15, color: theme.brand_primary },
});
