import { Pressable, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

import { textOf } from '../model/names';
import { POSITION, type Column } from '../model/RowTable';
import type { TicketRecord } from '../model/TicketKind';
import { Cell } from './Cell';

/** What can't be done, or not by this user, has no handler. */
interface LinesProps {
  columns: readonly Column[];
  rows: readonly TicketRecord[];
  onEdit?: (row: TicketRecord) => void;
  onRemove?: (row: TicketRecord, position: number) => void;
  onFlip?: (row: TicketRecord, field: string) => void;
  onMove?: (row: TicketRecord, direction: 'up' | 'down') => void;
}

function Arrow({ direction, onPress }: { direction?: 'up' | 'down'; onPress?: (direction: 'up' | 'down') => void }) {
  const styles = useThemedStyles(lineStyles, []);
  if (!direction) return <View style={styles.arrow} />;
  return (
    <Pressable role="button" aria-label={direction === 'up' ? '上移' : '下移'} onPress={() => onPress?.(direction)} style={styles.arrow}>
      <LegacyIonicons name={`ios-arrow-${direction}`} size={25} color="#B2B2B2" />
    </Pressable>
  );
}

/** Rows as cells under their captions: a tap edits one, a long press deletes it. */
export function CellLines({ columns, rows, onEdit, onRemove, onFlip, onMove }: LinesProps) {
  const styles = useThemedStyles(lineStyles, []);
  const cellOf = (row: TicketRecord, at: number, [caption, field, flex, looks]: Column) => {
    const place = { style: { flex }, label: caption };
    if (looks === 'box')
      return <Cell key={field} {...place} data={row[field] === '1'} onValueChange={onFlip && (() => onFlip(row, field))} />;
    if (!looks) return <Cell key={field} {...place} data={field === POSITION ? at + 1 : textOf(row[field])} />;
    return (
      <Cell key={looks} style={[styles.line, place.style]}>
        <Arrow direction={at < rows.length - 1 ? 'down' : undefined} onPress={direction => onMove?.(row, direction)} />
        <Arrow direction={at > 0 ? 'up' : undefined} onPress={direction => onMove?.(row, direction)} />
      </Cell>
    );
  };
  const Line = onEdit || onRemove ? Pressable : View;
  return (
    <View style={styles.table}>
      <View style={[styles.line, styles.captions]}>
        {columns.map(([caption, , flex], at) => (
          <Cell key={at} data={caption} style={{ flex }} />
        ))}
      </View>
      {rows.map((row, at) => (
        <Line
          key={row.uuid || at}
          style={styles.line}
          {...(onEdit && { onPress: () => onEdit(row) })}
          {...(onRemove && { onLongPress: () => onRemove(row, at + 1) })}
        >
          {columns.map(column => cellOf(row, at, column))}
        </Line>
      ))}
    </View>
  );
}

/** Rows as the text of their first column, each with its buttons. */
export function NoteLines({ columns: [column], rows, onEdit, onRemove }: LinesProps) {
  const theme = useTheme();
  const styles = useThemedStyles(lineStyles, []);
  const button = { type: 'clear', size: 'small' } as const;
  return rows.map((row, at) => (
    <View key={row.uuid || at} style={styles.note}>
      <Text style={styles.noteText}>{column && textOf(row[column[1]])}</Text>
      <Button {...button} title="编辑" disabled={!onEdit} onPress={() => onEdit?.(row)} />
      <Button {...button} title="删除" color={theme.brand_important} disabled={!onRemove} onPress={() => onRemove?.(row, at + 1)} />
    </View>
  ));
}

const lineStyles = styleFactory(theme => ({
  table: { borderWidth: 0.5, borderColor: theme.border_color_base },
  line: { flexDirection: 'row' },
  captions: { backgroundColor: theme.fill_grey },
  arrow: { flex: 1, alignItems: 'center' },
  note: { flexDirection: 'row', alignItems: 'center', paddingVertical: theme.v_spacing_xs },
  noteText: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
}));
