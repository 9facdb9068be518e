/*
 * Passes on the keyboard library's views, giving the toolbar a Chinese label for done.
 */
import { KeyboardToolbar as Toolbar } from 'react-native-keyboard-controller';

export {
  KeyboardAwareScrollView,
  KeyboardProvider,
  type KeyboardAwareScrollViewProps,
  type KeyboardAwareScrollViewRef,
} from 'react-native-keyboard-controller';

export const KeyboardToolbar = () => <Toolbar doneText="完成" />;
