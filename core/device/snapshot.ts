import type { RefObject } from 'react';
import type { View } from 'react-native';
import { captureRef } from 'react-native-view-shot';

/** It needs `collapsable={false}`, or the phone may have no view of its own for it. */
export type SnapshotTarget = RefObject<View | null>;

/** A view as it is drawn, as a PNG in a `data:` address. */
export const snapshotDataURL = (view: SnapshotTarget): Promise<string> => captureRef(view, { format: 'png', result: 'data-uri' });

/** A view as it is drawn, in a temporary JPEG file; the quality runs from 0 to 1. */
export const snapshotFile = (view: SnapshotTarget, quality: number): Promise<string> =>
  captureRef(view, { format: 'jpg', quality, result: 'tmpfile' });
