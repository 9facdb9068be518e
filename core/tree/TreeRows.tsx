import type { FlashListProps, FlashListRef } from '@shopify/flash-list';
import { useLayoutEffect, type Ref } from 'react';
import { StyleSheet, type StyleProp, type ViewStyle } from 'react-native';

import { sceneChanged, turnedOver } from '~/core/device/secondTap';
import { VirtualList } from '~/core/list/VirtualList';

export interface TreeRowsProps<Row> extends Omit<FlashListProps<Row>, 'style'> {
  style?: StyleProp<ViewStyle>;
  ref?: Ref<FlashListRef<Row>>;
  /** Another object or list once other nodes are picked. */
  picked: unknown;
}

/** The rows of any tree. They answer taps while a search keeps the keyboard open, and a drag puts it away. */
export function TreeRows<Row>({ style, picked, ...props }: TreeRowsProps<Row>) {
  // The second tap of a double one would close the branch that the first has opened, and drop the node that it has picked.
  useLayoutEffect(sceneChanged, [props.data]);
  useLayoutEffect(turnedOver, [picked]);
  return (
    <VirtualList
      role="tree"
      keyboardShouldPersistTaps="handled"
      keyboardDismissMode="on-drag"
      style={StyleSheet.flatten(style)}
      {...props}
    />
  );
}
