import Sheet, { BottomSheetScrollView, useBottomSheet } from '@gorhom/bottom-sheet';
import { useMemo, useRef, type ReactNode, type Ref } from 'react';
import { Pressable, Text, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';

const HANDLE_HEIGHT = 40;

/** How much of the screen the collapsed sheet covers. */
export const useCollapsedHeight = () => useSafeAreaInsets().bottom + HANDLE_HEIGHT;

function Handle() {
  const styles = useThemedStyles(sheetStyles, []);
  const { animatedIndex, expand, collapse } = useBottomSheet();
  const pressedAt = useRef(0);
  const toggle = () => {
    const index = animatedIndex.get();
    // In a browser a drag with the mouse ends in a press.
    if (Math.abs(index - pressedAt.current) > 0.02) return;
    if (index > 0.5) collapse();
    else expand();
  };
  return (
    <Pressable role="button" style={styles.handle} onPressIn={() => (pressedAt.current = animatedIndex.get())} onPress={toggle}>
      <View style={styles.grip} />
      <Text style={styles.heading}>选择设备类型过滤</Text>
    </Pressable>
  );
}

/** Lies over the foot of a level. It never closes: collapsed, it still shows its heading. */
export function ClassSheet({ ref, children }: { ref: Ref<Sheet>; children: ReactNode }) {
  const styles = useThemedStyles(sheetStyles, []);
  const collapsed = useCollapsedHeight();
  const snapPoints = useMemo(() => [collapsed, '60%'], [collapsed]);
  return (
    <Sheet
      ref={ref}
      snapPoints={snapPoints}
      enableDynamicSizing={false}
      enableContentPanningGesture={false}
      animateOnMount={false}
      accessible={false}
      handleComponent={Handle}
      backgroundStyle={styles.sheet}
    >
      <BottomSheetScrollView bounces={false} contentContainerStyle={{ paddingBottom: collapsed - HANDLE_HEIGHT }}>
        {children}
      </BottomSheetScrollView>
    </Sheet>
  );
}

const sheetStyles = styleFactory(theme => ({
  sheet: { backgroundColor: theme.fill_base, boxShadow: '0 -2px 8px rgba(0, 0, 0, 0.15)' },
  handle: { height: HANDLE_HEIGHT, alignItems: 'center', justifyContent: 'center', gap: theme.v_spacing_xs, userSelect: 'none' },
  grip: { width: 32, height: 4, borderRadius: 2, backgroundColor: theme.fill_separator },
  heading: { fontSize: theme.font_size_base, color: theme.color_text_secondary },
}));
