import { render, screen } from '@testing-library/react-native';
import { Dimensions, StyleSheet } from 'react-native';

import { EnergyTable, type Columns } from './EnergyTable';

test('among many columns a long figure is written smaller unless its column is wide, and a date as always', () => {
  Dimensions.set({ window: { width: 360, height: 640, scale: 1, fontScale: 1 } });
  const heads = ['日期', '尖', '峰', '平', '谷', '总电量', '电价'];
  const columns: Columns<string[]> = heads.map((head, at) => [head, row => row[at], head === '总电量' ? 1.4 : 1]);
  render(<EnergyTable columns={columns} rows={[['2026-12-01', '113.5', '4310330000', '1', '2', '9310330000', '4']]} />);
  const sizeOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style).fontSize;
  expect(['2026-12-01', '113.5', '4310330000', '9310330000'].map(sizeOf)).toEqual([10, 10, 7.5, 10]);
});
