import { memo, useRef } from 'react';
import { Pressable, ScrollView, Text, View } from 'react-native';

import { turnedOver, useMeantRows } from '~/core/device/secondTap';
import { Button } from '~/core/kit/Button';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Td, Th, Tr } from '~/core/kit/Table';
import { styleFactory, useTheme, useThemedStyles } from '~/core/kit/ThemeProvider';
import { Portions } from '~/core/list/Portions';
import { useFunc } from '~/core/tools/reactHooks';

import { textOf } from '../model/names';
import { isTicked, POSITION, type Column, type RowGroup } from '../model/RowTable';
import type { TicketRecord } from '../model/TicketKind';
import { Cell } from './Cell';
import { withTicks, type TicksByRow } from './useTicks';

/** What can't be done, or not by this user, has no handler. */
interface LinesProps extends Pick<RowGroup, 'columns' | 'blank'> {
  /** Notes have their buttons, be they on or off. */
  hasButtons?: boolean;
  rows: readonly TicketRecord[];
  ticks?: TicksByRow;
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

/** A row is drawn again only when it has changed itself. */
interface LineProps extends Omit<LinesProps, 'rows' | 'ticks'> {
  row: TicketRecord;
  /** Of its boxes, those that its user has pressed and that are still on their way, as they are to be. */
  coming?: TicketRecord;
  at: number;
  isLast?: boolean;
}

/** What a line does, as the same function at each drawing; absent where it can't be done. */
function useAct<Args extends unknown[]>(act?: (...args: Args) => void, isMeant?: (...args: Args) => boolean) {
  const steady = useFunc((...args: Args) => {
    if (!isMeant || isMeant(...args)) act?.(...args);
  });
  return act && steady;
}

function useActs({ columns, rows, ticks, onEdit, onRemove, onFlip, onMove }: LinesProps) {
  // What comes as its user has ticked it changes nothing for him.
  const flipOf = (row: TicketRecord, field: string) => `${row.uuid} ${field} ${isTicked(withTicks(row, ticks), field)}`;
  const boxes = columns.flatMap(([, field, , looks]) => (looks === 'box' ? field : []));
  // The rows are read anew after each write, and may bring a colleague's ticks and steps.
  const isMeant = useMeantRows(rows.flatMap(row => [row.uuid, ...boxes.map(field => flipOf(row, field))]));
  const isRowMeant = ({ uuid }: TicketRecord) => isMeant(uuid);
  /** Whoever carries a row on meets it in its new place. */
  const carried = useRef<TicketRecord['uuid']>(undefined);
  function carry(row: TicketRecord, direction: 'up' | 'down') {
    carried.current = row.uuid;
    turnedOver();
    onMove?.(row, direction);
  }
  return {
    onEdit: useAct(onEdit),
    onRemove: useAct(onRemove, isRowMeant),
    onFlip: useAct(onFlip, (row, field) => isMeant(flipOf(row, field))),
    onMove: useAct(onMove && carry, row => row.uuid === carried.current || isRowMeant(row)),
  };
}

const CellLine = memo(function CellLine({ columns, row, coming = {}, at, isLast, onEdit, onRemove, onFlip, onMove }: LineProps) {
  const styles = useThemedStyles(lineStyles, []);
  const cellOf = (column: Column) => {
    const [caption, field, share, looks] = column;
    const place = { style: sizeOf(share), label: caption || '已执行' };
    if (looks === 'box') {
      const box = { data: isTicked(row, field), isComing: field in coming };
      return <Cell key={field} {...place} {...box} onValueChange={onFlip && (() => onFlip(row, field))} />;
    }
    if (looks !== 'arrows') return <Cell key={field} {...place} data={textIn(row, at, column)} />;
    return (
      <Cell key={looks} style={[styles.line, place.style]}>
        <Arrow direction={isLast ? undefined : 'down'} onPress={direction => onMove?.(row, direction)} />
        <Arrow direction={at > 0 ? 'up' : undefined} onPress={direction => onMove?.(row, direction)} />
      </Cell>
    );
  };
  const Line = onEdit || onRemove ? Pressable : View;
  return (
    <Line
      style={styles.line}
      {...(onEdit && { onPress: () => onEdit(row) })}
      {...(onRemove && { onLongPress: () => onRemove(row, at + 1) })}
    >
      {columns.map(cellOf)}
    </Line>
  );
});

/** Rows as cells under their captions: a tap edits one, a long press deletes it. */
export function CellLines(props: LinesProps) {
  const { columns, rows, ticks } = props;
  const styles = useThemedStyles(lineStyles, []);
  const acts = useActs(props);
  return (
    <View style={styles.table}>
      <View style={styles.line}>
        {columns.map(([caption, , share, looks], at) => (
          <Cell key={at} data={caption || (looks === 'box' ? true : '')} style={sizeOf(share)} />
        ))}
      </View>
      <Portions rows={rows}>
        {(row, at) => (
          <CellLine
            key={row.uuid || at}
            {...{ columns, row, at, ...acts }}
            coming={ticks?.get(row.uuid)?.boxes}
            isLast={at === rows.length - 1}
          />
        )}
      </Portions>
    </View>
  );
}

const GridLine = memo(function GridLine({ columns, row, at, isLast }: LineProps) {
  return (
    <Tr last={isLast}>
      {columns.map((column, place) => (
        <Td key={place} first={place === 0} {...sizeOf(column[2])}>
          {textIn(row, at, column)}
        </Td>
      ))}
    </Tr>
  );
});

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
      <Portions rows={rows}>
        {(row, at) => <GridLine key={row.uuid || at} {...{ columns, row, at }} isLast={at === rows.length - 1} />}
      </Portions>
    </View>
  );
  return columns.some(([, , share]) => typeof share === 'number') ? grid : <ScrollView horizontal>{grid}</ScrollView>;
}

const NoteLine = memo(function NoteLine({ columns: [column], blank, row, at, hasButtons, onEdit, onRemove }: LineProps) {
  const theme = useTheme();
  const styles = useThemedStyles(lineStyles, []);
  const button = { type: 'clear', size: 'small' } as const;
  const text = column && textIn(row, at, column);
  return (
    <View style={styles.note}>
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

/** Rows as the text of their first column, each with its buttons. */
export function NoteLines(props: LinesProps) {
  const { columns, blank, rows, hasButtons } = props;
  const onEdit = useAct(props.onEdit);
  // It may follow a change at once: the question before it names the note.
  const onRemove = useAct(props.onRemove);
  return (
    <Portions rows={rows}>
      {(row, at) => <NoteLine key={row.uuid || at} {...{ columns, blank, row, at, hasButtons, onEdit, onRemove }} />}
    </Portions>
  );
}

const lineStyles = styleFactory(theme => ({
  table: { borderTopWidth: theme.border_width_sm, borderStartWidth: theme.border_width_sm, borderColor: theme.border_color_base },
  line: { flexDirection: 'row' },
  arrow: { flex: 1, alignItems: 'center' },
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    marginBottom: theme.v_spacing_xs,
    paddingVertical: theme.v_spacing_xs,
    paddingStart: theme.h_spacing_sm,
    borderWidth: theme.border_width_sm,
    borderColor: theme.border_color_base,
  },
  noteText: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_base },
  blank: { color: theme.color_text_placeholder },
}));
