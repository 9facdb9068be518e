import { memo } from 'react';
import { PixelRatio, Text, type TextProps } from 'react-native';

import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useAppSelector } from '~/core/store/hooks';
import type { Id } from '~/core/store/resource/archive';

import { formatMeasureValue, type MeasureValueFormat } from './measureItem';
import { selectDeviceMeasureValue } from './selectors';

interface DeviceMeasureValueProps extends TextProps {
  deviceId?: Id;
  measureKey: string;
  format?: MeasureValueFormat;
  /** The width that it may take: a longer figure is drawn smaller. */
  room?: number;
}

/** Of a digit, as a share of the font's size. */
const DIGIT_WIDTH = 0.55;

/** One live value. It follows the store by itself, so that a load draws only the values that have changed. */
export const DeviceMeasureValue = memo(function DeviceMeasureValue({
  deviceId,
  measureKey,
  format = formatMeasureValue,
  room,
  style,
  ...props
}: DeviceMeasureValueProps) {
  const styles = useThemedStyles(valueStyles, []);
  const shown = format(useAppSelector(state => selectDeviceMeasureValue(state, deviceId, measureKey)));
  const { value, type } = shown && typeof shown === 'object' ? shown : { value: shown, type: undefined };
  const text = String(value ?? '--');
  const fontSize = Math.min(styles.value.fontSize, (room ?? Infinity) / (text.length * DIGIT_WIDTH * PixelRatio.getFontScale()));
  return (
    <Text {...props} style={[styles.value, { fontSize }, type === 'warning' && styles.warning, style]}>
      {text}
    </Text>
  );
});

const valueStyles = styleFactory(theme => ({
  value: { fontSize: theme.font_size_base + 3, fontWeight: '500', color: theme.brand_primary },
  warning: { color: theme.brand_error },
}));
