import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import type { Ref } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { VirtualList } from '~/core/list/VirtualList';

export interface TreeRowsProps<Row> extends Omit<FlashListProps<Row>, 'style'> {
  style?: StyleProp<ViewStyle>;
  ref?: Ref<FlashListRef<Row>>;
}

/** The rows of any tree. They answer taps while a search keeps the keyboard open, and a drag puts it away. */
export const TreeRows = <Row,>({ style, ...props }: TreeRowsProps<Row>) => (
  <VirtualList role="tree" keyboardShouldPersistTaps="handled" keyboardDismissMode="on-drag" style={StyleSheet.flatten(style)} {...props} />
);
