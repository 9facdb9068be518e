export {
  KeyboardAwareScrollView,
  KeyboardProvider,
  KeyboardToolbar,
  type KeyboardAwareScrollViewProps,
} from 'react-native-keyboard-controller';
