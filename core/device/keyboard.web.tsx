import { Fragment } from 'react';
import { ScrollView } from 'react-native';
import type { KeyboardAwareScrollViewProps } from 'react-native-keyboard-controller';

// A browser keeps the field that is typed into in sight on its own.
export const KeyboardProvider = Fragment;
export const KeyboardToolbar = () => null;
export const KeyboardAwareScrollView = ({ bottomOffset: _, ...props }: KeyboardAwareScrollViewProps) => <ScrollView {...props} />;
