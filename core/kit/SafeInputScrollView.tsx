import { useCallback, useRef } from 'react';
import type { StyleProp, View, ViewStyle } from 'react-native';

import { KeyboardAwareScrollView, type KeyboardAwareScrollViewProps, type KeyboardAwareScrollViewRef } from '~/core/device/keyboard';

import { AutoOffsetKeyboardAvoidingView } from './AutoOffsetKeyboardAvoidingView';
import { ScrollToViewContext } from './ScrollToViewContext';
import { StyleSheet } from './StyleSheet';

export interface SafeInputScrollViewProps extends Omit<KeyboardAwareScrollViewProps, 'style'> {
  /** Of the container. */
  style?: StyleProp<ViewStyle>;
}

/** Every platform has this method, but the types lack it. */
type Scroller = KeyboardAwareScrollViewRef & { getInnerViewRef?: () => View | null };

/** What stays in sight above a view that is scrolled to. */
const LEAD = 60;

/** The page of a legacy form: it scrolls, and keeps the field that is typed into above the keyboard. */
export function SafeInputScrollView({ style, ...props }: SafeInputScrollViewProps) {
  const scroller = useRef<Scroller>(null);
  const scrollToView = useCallback((view: View) => {
    const content = scroller.current?.getInnerViewRef?.();
    if (content) view.measureLayout(content, (_, top) => scroller.current?.scrollTo({ y: Math.max(top - LEAD, 0) }));
  }, []);
  return (
    // The window keeps its height when the keyboard comes up, so the scroll view itself makes room.
    <AutoOffsetKeyboardAvoidingView pointerEvents="box-none" style={StyleSheet.compose<ViewStyle>(styles.page, style)}>
      <ScrollToViewContext value={scrollToView}>
        <KeyboardAwareScrollView contentInsetAdjustmentBehavior="automatic" keyboardShouldPersistTaps="handled" {...props} ref={scroller} />
      </ScrollToViewContext>
    </AutoOffsetKeyboardAvoidingView>
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
