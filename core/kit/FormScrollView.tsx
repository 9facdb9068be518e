import { useCallback, useRef } from 'react';
import type { View } from 'react-native';

import { KeyboardAwareScrollView, type KeyboardAwareScrollViewProps, type KeyboardAwareScrollViewRef } from '~/core/device/keyboard';

import { ScrollToViewContext } from './ScrollToViewContext';

/** Every platform has this method, but the types lack it. */
type Scroller = KeyboardAwareScrollViewRef & { getInnerViewRef?: () => View | null };

/** What stays in sight above a view that is scrolled to. */
const LEAD = 60;

/** It can be scrolled to a form's broken row, and keeps the field that is typed into above the keyboard. */
export function FormScrollView(props: KeyboardAwareScrollViewProps) {
  const scroller = useRef<Scroller>(null);
  const scrollToView = useCallback((view: View) => {
    const content = scroller.current?.getInnerViewRef?.();
    if (content) view.measureLayout(content, (_, top) => scroller.current?.scrollTo({ y: Math.max(top - LEAD, 0) }));
  }, []);
  return (
    <ScrollToViewContext value={scrollToView}>
      <KeyboardAwareScrollView keyboardShouldPersistTaps="handled" {...props} ref={scroller} />
    </ScrollToViewContext>
  );
}
