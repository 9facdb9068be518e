import { FlashList, type FlashListProps, type FlashListRef } from '@shopify/flash-list';
import type { Ref } from 'react';

import { ListCell } from './ListCell';

// Else rows that a refresh puts on top would stay out of sight above the first one.
const startAtTop = { disabled: true };
const filled = { flexGrow: 1 };

/** A `drawDistance` for rows that are costly to draw. It is the phone's own; a browser would draw twice as far. */
export const NEAR = 250;

/** Draws only the rows near the window. What stands for an empty list fills it. */
export const VirtualList = <Row,>(props: FlashListProps<Row> & { ref?: Ref<FlashListRef<Row>> }) => (
  <FlashList
    CellRendererComponent={ListCell}
    maintainVisibleContentPosition={startAtTop}
    contentContainerStyle={props.data?.length ? undefined : filled}
    {...props}
  />
);
