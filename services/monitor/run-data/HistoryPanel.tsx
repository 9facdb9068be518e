/*
 * Slides a sheet between open and collapsed by animating one number, from which its vertical
 * offset is derived. The parent owns `expanded` and changes it in `onToggle`; the sheet keeps only
 * its measured height and the animation.
 */
import { useEffect, useState, type ReactNode } from 'react';
import { Animated, Platform, View } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

const HANDLE_HEIGHT = 36;

interface HistoryPanelProps {
  expanded: boolean;
  onToggle: () => void;
  children: ReactNode;
}

/** A sheet over the bottom of its parent, which must clip it. Collapsed, only its handle shows. */
export function HistoryPanel({ expanded, onToggle, children }: HistoryPanelProps) {
  const styles = useThemedStyles(panelStyles, []);
  // Zero until the first layout. The sheet is transparent till then, as its collapsed offset would
  // be wrong without a height.
  const [height, setHeight] = useState(0);
  const [openness] = useState(() => new Animated.Value(0));
  useSceneChange(expanded);
  useEffect(() => {
    const spring = Animated.spring(openness, {
      toValue: Number(expanded),
      overshootClamping: true,
      useNativeDriver: Platform.OS !== 'web',
    });
    spring.start();
    // A quick second toggle stops the running spring, and the next one starts from where the sheet
    // is.
    return () => spring.stop();
  }, [openness, expanded]);

  // With a height of 300 the collapsed sheet is moved down by 300 - 36 = 264, which leaves the
  // handle in view; open, it is moved by 0.
  const translateY = openness.interpolate({ inputRange: [0, 1], outputRange: [height - HANDLE_HEIGHT, 0] });
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)}
      style={[styles.panel, { opacity: height ? 1 : 0, transform: [{ translateY }] }]}
    >
      <TouchableView role="button" aria-label="历史曲线" aria-expanded={expanded} feedback="none" onPress={onToggle} style={styles.handle}>
        <View style={styles.grip} />
      </TouchableView>
      {children}
    </Animated.View>
  );
}

const panelStyles = styleFactory(theme => ({
  panel: {
    position: 'absolute',
    right: 0,
    bottom: 0,
    left: 0,
    borderWidth: theme.border_width_sm,
    borderBottomWidth: 0,
    borderColor: theme.border_color_base,
    borderTopLeftRadius: 16,
    borderTopRightRadius: 16,
    backgroundColor: theme.fill_base,
  },
  handle: { alignItems: 'center', justifyContent: 'center', height: HANDLE_HEIGHT },
  grip: { width: 40, height: 4, borderRadius: 2, backgroundColor: theme.fill_separator },
}));
