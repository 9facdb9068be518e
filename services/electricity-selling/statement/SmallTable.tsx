import { View } from 'react-native';

import { Td, Th, Tr } from '~/core/kit/Table';
import { useCellWidths } from '~/core/kit/TableList';
import { useTheme } from '~/core/kit/ThemeProvider';

import type { Shown } from '../figures/shownFields';

export interface SmallTableProps {
  head: readonly string[];
  /** A row may end before the head does. */
  rows: readonly (readonly Shown[])[];
  /** Of the width, by column; equal unless given. */
  shares?: readonly number[];
}

/** A table of a few rows, within a page that scrolls. */
export function SmallTable({ head, rows, shares }: SmallTableProps) {
  const theme = useTheme();
  const widths = useCellWidths(head.map((_, column) => ({ flex: shares?.[column] })));
  return (
    <View style={{ marginHorizontal: theme.h_spacing_sm, marginBottom: theme.v_spacing_md }}>
      <Tr first>
        {head.map((title, column) => (
          <Th key={title} first={column === 0} flex={shares?.[column]}>
            {title}
          </Th>
        ))}
      </Tr>
      {rows.map((cells, at) => (
        <Tr key={at} last={at === rows.length - 1}>
          {head.map((title, column) => (
            <Td key={title} first={column === 0} flex={shares?.[column]} room={widths[column]}>
              {cells[column]}
            </Td>
          ))}
        </Tr>
      ))}
    </View>
  );
}
