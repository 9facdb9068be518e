/*
 * Shows the banner pictures as a tab view without a tab bar and moves it on by a timer. The query
 * supplies the addresses, and a bundled picture stands in while there are none. Swipes and the
 * timer both write the same index, and a swipe stops the timer until it ends.
 */
import { useQuery } from '@tanstack/react-query';
import { useEffect, useState } from 'react';
import { Image, type StyleProp, View, type ViewStyle } from 'react-native';

import { queryOf } from '~/core/api/call';
import { CommonTabView } from '~/core/kit/CommonTabView';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useValue } from '~/core/tools/reactHooks';

import { homeBanner } from './endpoints';

const TURN = 5000;
const standIn = { key: 'default', source: require('./img/ad_default.png') };

/** The pictures at the top of the home, which turn by themselves. */
export function ADBoard({ style }: { style?: StyleProp<ViewStyle> }) {
  const styles = useThemedStyles(boardStyles, []);
  const { data: addresses } = useQuery(queryOf(homeBanner));
  const slides = addresses?.length ? addresses.map((uri, at) => ({ key: `c_${at}`, source: { uri } })) : [standIn];
  // The timer reads the number through this ref, so pictures that arrive late count at the next
  // turn without the interval being started again.
  const count = useValue(slides.length);
  const [index, setIndex] = useState(0);
  const [isSwiping, setIsSwiping] = useState(false);

  useEffect(() => {
    if (isSwiping) return;
    const timer = setInterval(() => setIndex(shown => (shown + 1) % count.current), TURN);
    return () => clearInterval(timer);
  }, [isSwiping, count]);

  // The index is capped for drawing because a refetch may bring fewer pictures: at index 2 with
  // one slide left, 0 is shown until the timer wraps the state itself.
  return (
    <View style={StyleSheet.compose<ViewStyle>(styles.board, style)}>
      <CommonTabView
        routes={slides}
        index={Math.min(index, slides.length - 1)}
        onIndexChange={setIndex}
        onSwipeStart={() => setIsSwiping(true)}
        onSwipeEnd={() => setIsSwiping(false)}
        tabBarPosition="none"
        // It also turns beneath a screen where somebody is typing.
        keyboardDismissMode="none"
        lazy={false}
        renderScene={({ route }) => <Image source={route.source} defaultSource={standIn.source} resizeMode="cover" style={styles.slide} />}
      />
    </View>
  );
}

const boardStyles = styleFactory(theme => ({
  // On a low, wide screen it would leave no room for what scrolls below it.
  board: { width: '100%', aspectRatio: 2.2, maxHeight: '50%', backgroundColor: theme.brand_primary },
  slide: { width: '100%', height: '100%' },
}));
