import { ScrollView, View, type ViewProps } from 'react-native';

// A browser handles touches itself; only screens that drag load the gesture library.
export const GestureRoot = (props: ViewProps) => <View {...props} style={[{ flex: 1 }, props.style]} />;
export const GestureScrollView = ScrollView;
