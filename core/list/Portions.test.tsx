import { fireEvent, render, screen } from '@testing-library/react-native';
import { range } from 'es-toolkit';
import { StyleSheet, Text, type ViewStyle } from 'react-native';

import { Portions } from './Portions';

test('a long list has its whole height from the first rows on, and comes to its last row', async () => {
  await render(<Portions rows={range(300)}>{row => <Text key={row}>{row}</Text>}</Portions>);
  const parts = () => [screen.toJSON()].flat() as unknown as { props: { style?: ViewStyle } }[];
  await fireEvent(screen.getByText('0'), 'layout', { nativeEvent: { layout: { height: 20 * 50 } } });
  expect(StyleSheet.flatten(parts()[1]!.props.style)).toEqual({ height: 280 * 50 });
  expect(await screen.findByText('299', {}, { timeout: 20_000 })).toBeTruthy();
  expect(parts()).toHaveLength(1);
});
