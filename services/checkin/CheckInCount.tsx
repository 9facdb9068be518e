/*
 * Draws a line with a tick badge and the number of today's check-ins, taken from the store. An
 * undefined count draws nothing, 0 gives a grey badge and a sentence of its own, and other counts
 * stand in bold within the text.
 */
import { Text, View } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useAppSelector } from '~/core/store/hooks';

import { CheckInSelectors } from './slice';

/** How often the user has checked in today, once that is known. */
export function CheckInCount() {
  const styles = useThemedStyles(countStyles);
  const count = useAppSelector(CheckInSelectors.count);
  // Tests for undefined and not for a falsy value, because 0 is a known count that has its own
  // wording.
  if (count === undefined) return null;
  return (
    <View style={styles.line}>
      <View style={[styles.badge, count === 0 && styles.greyed]}>
        <Text style={styles.tick}>✓</Text>
      </View>
      {count === 0 ? (
        <Text style={styles.text}>今日你还未签到</Text>
      ) : (
        <Text style={styles.text}>
          今日你已签到<Text style={styles.count}>{count}</Text>次
        </Text>
      )}
    </View>
  );
}

/**
 * The radius of 8 is half the badge's 16, which makes it a circle. greyed follows badge in the
 * style list, so its background wins.
 */
const countStyles = styleFactory(theme => ({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 6 },
  badge: { width: 16, height: 16, borderRadius: 8, alignItems: 'center', justifyContent: 'center', backgroundColor: theme.brand_primary },
  greyed: { backgroundColor: theme.fill_separator },
  tick: { fontSize: 10, lineHeight: 14, color: theme.color_text_base_inverse },
  text: { fontSize: theme.font_size_base, color: theme.color_text_caption },
  count: { fontWeight: 'bold', color: theme.brand_primary },
}));
