import { Pressable, ScrollView, Text, View } from 'react-native';

import { Button } from '~/core/kit/Button';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Td, Th, Tr } from '~/core/kit/Table';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';

import { textOf } from '../model/names';
import { POSITION, type Column, type RowGroup } from '../model/RowTable';
import type { TicketRecord } from '../model/TicketKind';
import { Cell } from './Cell';

/** What can't be done, or not by this user, has no handler. */
interface LinesProps extends Pick<RowGroup, 'columns' | 'blank'> {
  /** Notes have their buttons, be they on or off. */
  hasButtons?: boolean;
  rows: readonly TicketRecord[];
  onEdit?: (row: TicketRecord) => void;
  onRemove?: (row: TicketRecord, position: number) => void;
  onFlip?: (row: TicketRecord, field: string) => void;
  onMove?: (row: TicketRecord, direction: 'up' | 'down') => void;
}

const sizeOf = (share: Column[2]) => (typeof share === 'number' ? { flex: share } : share);

const yesNo: Record<string, string> = { 1: '是', 0: '否' };

function textIn(row: TicketRecord, at: number, [, field, , looks]: Column) {
  if (field === POSITION) return String(at + 1);
  return looks === 'yesNo' ? (yesNo[textOf(row[field])] ?? '') : textOf(row[field]);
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
  const cellOf = (row: TicketRecord, at: number, column: Column) => {
    const [caption, field, share, looks] = column;
    const place = { style: sizeOf(share), label: caption || '已执行' };
    if (looks === 'box')
      return <Cell key={field} {...place} data={row[field] === '1'} onValueChange={onFlip && (() => onFlip(row, field))} />;
    if (looks !== 'arrows') return <Cell key={field} {...place} data={textIn(row, at, column)} />;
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
        {columns.map(([caption, , share, looks], at) => (
          <Cell key={at} data={caption || (looks === 'box' ? true : '')} style={sizeOf(share)} />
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

/** Rows as a table of the kit. Where all its columns have their widths, it scrolls sideways. */
export function GridLines({ columns, rows }: LinesProps) {
  const grid = (
    <View>
      <Tr first last={rows.length === 0}>
        {columns.map(([caption, , share], at) => (
          <Th key={at} first={at === 0} {...sizeOf(share)}>
            {caption}
          </Th>
        ))}
      </Tr>
      {rows.map((row, place) => (
        <Tr key={row.uuid || place} last={place === rows.length - 1}>
          {columns.map((column, at) => (
            <Td key={at} first={at === 0} {...sizeOf(column[2])}>
              {textIn(row, place, column)}
            </Td>
          ))}
        </Tr>
      ))}
    </View>
  );
  return columns.some(([, , share]) => typeof share === 'number') ? grid : <ScrollView horizontal>{grid}</ScrollView>;
}

/** Rows as the text of their first column, each with its buttons. */
export function NoteLines({ columns: [column], blank, rows, hasButtons, onEdit, onRemove }: LinesProps) {
  const theme = useTheme();
  const styles = useThemedStyles(lineStyles, []);
  const button = { type: 'clear', size: 'small' } as const;
  return rows.map((row, at) => {
    const text = column && textIn(row, at, column);
    return (
      <View key={row.uuid || at} style={styles.note}>
        <Text style={[styles.noteText, !text && styles.blank]}>{text || blank?.(at + 1)}</Text>
        {hasButtons && (
          <>
            <Button {...button} title="编辑" disabled={!onEdit} onPress={() => onEdit?.(row)} />
            <Button {...button} title="删除" color={theme.brand_important} disabled={!onRemove} onPress={() => onRemove?.(row, at + 1)} />
          </>
        )}
      </View>
    );
  });
}

const lineStyles = styleFactory(theme => ({
  table: { borderTopWidth: theme.border_width_sm, borderStartWidth: theme.border_width_sm, borderColor: theme.border_color_base },
  line: { flexDirection: 'row' },
  captions: { backgroundColor: theme.fill_grey },
  arrow: { flex: 1, alignItems: 'center' },
  note: { flexDirection: 'row', alignItems: 'center', paddingVertical: theme.v_spacing_xs },
  noteText: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
  blank: { color: theme.color_text_placeholder },
}));
