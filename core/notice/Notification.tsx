import { useEffect, useState } from 'react';
import { Animated, Pressable, StyleSheet, Text, View } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { appThemeOverrides } from '~/core/kit/theme';

import type { Notice } from './notices';
import { SoFar } from './SoFar';

const colors = { normal: '#53D769', warn: '#F8BC49', error: '#CA0813' };

export function Notification({ notice, onClose }: { notice: Notice; onClose: () => void }) {
  const { title, text, type = 'normal', time, progress, canCancel, autoCancel, onPress } = notice;
  useSceneChange();

  function press() {
    onPress?.();
    if (onPress ? autoCancel : canCancel) onClose();
  }

  return (
    <View style={styles.row}>
      <Pressable accessibilityRole="alert" style={[styles.card, { backgroundColor: colors[type] ?? colors.normal }]} onPress={press}>
        <View style={styles.row}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <SoFar time={time} style={styles.text} />
        </View>
        {text ? <Text style={styles.text}>{text}</Text> : null}
        {progress === true && <EndlessBar />}
        {typeof progress === 'number' && Number.isFinite(progress) && <Bar done={progress} />}
      </Pressable>
      {canCancel ? (
        <Pressable accessibilityRole="button" accessibilityLabel="关闭" hitSlop={8} style={styles.close} onPress={onClose}>
          <LegacyIonicons name="md-close" size={24} color={appThemeOverrides.brand_error} />
        </Pressable>
      ) : null}
    </View>
  );
}

function Bar({ done }: { done: number }) {
  return (
    <View style={styles.row}>
      <View style={styles.track}>
        <View style={[styles.bar, { width: `${Math.min(Math.max(done, 0), 1) * 100}%` }]} />
      </View>
      <Text style={styles.text}>{Math.round(done * 100)}%</Text>
    </View>
  );
}

function EndlessBar() {
  const [run] = useState(() => new Animated.Value(0));
  useEffect(() => {
    const loop = Animated.loop(Animated.timing(run, { toValue: 1, duration: 1200, useNativeDriver: false }));
    loop.start();
    return () => loop.stop();
  }, [run]);
  const left = run.interpolate({ inputRange: [0, 1], outputRange: ['-40%', '100%'] });
  return (
    <View style={[styles.track, styles.alone]}>
      <Animated.View style={[styles.bar, { width: '40%', left }]} />
    </View>
  );
}

const boxShadow = '0 2px 8px rgba(0, 0, 0, 0.25)';
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  card: {
    flex: 1,
    gap: 4,
    paddingHorizontal: 12,
    paddingVertical: 10,
    borderRadius: 8,
    boxShadow,
  },
  // On white, to be seen above any screen.
  close: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center', backgroundColor: 'white', boxShadow },
  title: { flex: 1, fontSize: 15, fontWeight: '600', color: 'white' },
  text: { fontSize: 13, lineHeight: 18, color: 'white' },
  track: { flex: 1, height: 4, borderRadius: 2, overflow: 'hidden', backgroundColor: 'rgba(255, 255, 255, 0.35)' },
  alone: { flex: 0, marginVertical: 7 },
  bar: { height: 4, borderRadius: 2, backgroundColor: 'white' },
});
