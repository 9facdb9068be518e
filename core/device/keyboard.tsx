export { KeyboardAwareScrollView, KeyboardProvider, type KeyboardAwareScrollViewProps } from 'react-native-keyboard-controller';
