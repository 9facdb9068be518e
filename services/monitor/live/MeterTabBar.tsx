import { Animated, Text, View } from 'react-native';

import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

interface MeterTabBarProps {
  titles: readonly string[];
  /** The index of the page that shows, with fractions on the way to the next. */
  position: Animated.AnimatedInterpolation<number>;
  onIndexPressed: (index: number) => void;
}

/** A chip for each page; it fills as its page comes in. */
export function MeterTabBar({ titles, position, onIndexPressed }: MeterTabBarProps) {
  const styles = useThemedStyles(barStyles, []);
  return (
    <View style={styles.bar}>
      {titles.map((title, index) => {
        const fade = (away: number, there: number) => ({
          opacity: position.interpolate({
            inputRange: [index - 1, index, index + 1],
            outputRange: [away, there, away],
            extrapolate: 'clamp',
          }),
        });
        return (
          <TouchableView key={title} role="button" feedback="none" onPress={() => onIndexPressed(index)} style={styles.chip}>
            <Animated.View style={[styles.layer, styles.outlined, fade(1, 0)]}>
              <Text style={styles.title}>{title}</Text>
            </Animated.View>
            <Animated.View aria-hidden style={[styles.layer, styles.filled, fade(0, 1)]}>
              <Text style={[styles.title, styles.inverse]}>{title}</Text>
            </Animated.View>
          </TouchableView>
        );
      })}
    </View>
  );
}

const barStyles = styleFactory(theme => ({
  bar: { flexDirection: 'row', flexWrap: 'wrap', gap: theme.h_spacing_md, paddingHorizontal: 24, paddingVertical: 20 },
  chip: { flexBasis: '28%', flexGrow: 1, height: 36 },
  layer: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', borderRadius: 18 },
  outlined: { borderWidth: theme.border_width_sm, borderColor: theme.color_text_base },
  filled: { backgroundColor: theme.brand_primary },
  title: { fontSize: theme.font_size_base, color: theme.color_text_base },
  inverse: { color: theme.color_text_base_inverse },
}));
