import { createURL } from 'expo-linking';
import { Link, Stack, usePathname } from 'expo-router';
import picture from 'expo-router/assets/unmatched.png';
import { Image, Pressable, StyleSheet, Text, View } from 'react-native';

import { goBack } from '~/core/navigation/navigation';

/** Shown for an address that no screen has. */
export function Unmatched() {
  const path = usePathname();
  return (
    <View style={styles.page}>
      <Stack.Screen options={{ title: '404' }} />
      <Image source={picture} style={styles.picture} />
      <Text role="heading" aria-level={1} style={styles.title}>
        404
      </Text>
      <Text role="heading" aria-level={2} style={styles.subtitle}>
        没有该页面
      </Text>
      <Link href={path as '/'} replace style={styles.link}>
        {createURL(path)}
      </Link>
      <Pressable accessibilityRole="button" style={styles.button} onPress={goBack}>
        <Text style={styles.back}>返回</Text>
      </Pressable>
    </View>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1, alignItems: 'center', justifyContent: 'center', padding: 24, backgroundColor: 'black' },
  picture: { width: 270, height: 168, marginBottom: 28, resizeMode: 'contain' },
  title: { fontSize: 56, lineHeight: 64, fontWeight: '800', color: 'white' },
  subtitle: { marginTop: 8, fontSize: 20, lineHeight: 28, color: 'white' },
  link: { marginTop: 16, fontSize: 14, lineHeight: 20, textAlign: 'center', color: '#9BA1A6' },
  button: { minHeight: 48, marginTop: 16, paddingHorizontal: 24, justifyContent: 'center' },
  back: { fontSize: 16, color: '#52A9FF' },
});
