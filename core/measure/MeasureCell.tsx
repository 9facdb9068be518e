import type { ReactNode } from 'react';
import { Platform, type StyleProp, type ViewStyle } from 'react-native';

import { TouchableView } from '~/core/kit/TouchableView';

import { useDeviceMeasureContext } from './DeviceMeasureProvider';
import { DeviceMeasureValue } from './DeviceMeasureValue';
import type { MeasureItem } from './measureItem';

export const HIGHLIGHT = '#F5F9FF';
export const ROW_HEIGHT = 40;

/** A figure that is cut off reads as another: one that is still too long shrinks, or in a browser wraps. */
const whole = Platform.OS === 'web' ? { numberOfLines: 2 } : { numberOfLines: 1, adjustsFontSizeToFit: true };

interface MeasureCellProps {
  item: MeasureItem;
  before?: ReactNode;
  after?: ReactNode;
  /** The width that the value may take. */
  room?: number;
  style?: StyleProp<ViewStyle>;
}

/** An item's value under the provider; a press makes it the active one. */
export function MeasureCell({ item, before, after, room, style }: MeasureCellProps) {
  const { deviceId, activeMeasureItem, pressMeasureItem } = useDeviceMeasureContext();
  const isActive = activeMeasureItem?.key === item.key;
  return (
    <TouchableView
      role="button"
      testID={item.key}
      aria-selected={isActive}
      feedback="none"
      underlayColor={HIGHLIGHT}
      onPress={() => pressMeasureItem(item)}
      style={[style, isActive && { backgroundColor: HIGHLIGHT }]}
    >
      {before}
      <DeviceMeasureValue deviceId={deviceId} measureKey={item.key} format={item.format} room={room} {...whole} />
      {after}
    </TouchableView>
  );
}
