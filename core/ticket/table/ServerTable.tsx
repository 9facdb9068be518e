import { useState } from 'react';
import { Text, View } from 'react-native';

import { useAsDialog } from '~/core/device/back';
import { useFormInstance } from '~/core/form/Form';
import type { KeptFor } from '~/core/form/useKeptEdits';
import { Button } from '~/core/kit/Button';
import { Divider } from '~/core/kit/Divider';
import { Empty } from '~/core/kit/Empty';
import { Loading, PureHud } from '~/core/kit/Hud';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { useNavigation, useResumeEffect } from '~/core/navigation/navigation';
import { Overlay } from '~/core/state/Overlay';

import { nameOf, textOf } from '../model/names';
import { hasTick, type RowGroup, type RowTable } from '../model/RowTable';
import type { TicketKind, TicketRecord } from '../model/TicketKind';
import { CellLines, GridLines, NoteLines } from './Lines';
import { RowDialog } from './RowDialog';
import { useRowNews } from './useRowNews';
import { useRows } from './useRows';
import { useRowWrites } from './useRowWrites';
import { useTicks } from './useTicks';

interface ServerTableProps {
  kind: TicketKind;
  table: RowTable;
  /** On which it stands. */
  tab?: string;
  ticket: string;
  enabled: boolean;
  onFirstTick?: () => void;
}

interface Edited {
  group: RowGroup;
  before: readonly TicketRecord[];
  row: TicketRecord;
  isBatch?: boolean;
  keeps: KeptFor;
}

const linesBy = { cells: CellLines, notes: NoteLines, grid: GridLines };

/** A ticket's rows that live on the server, with all that their table lets the user do. */
export function ServerTable({ kind, table, tab, ticket, enabled, onFirstTick }: ServerTableProps) {
  const { dialog, editor, batch } = table;
  const styles = useThemedStyles(tableStyles, []);
  const { navigate, isFocused } = useNavigation();
  const form = useFormInstance();
  const held = useRows(kind, table, ticket);
  const { isThere, isLoading, error, rowsIn, reload, look } = held;
  const writes = useRowWrites(kind, table, ticket, held);
  const ticks = useTicks(kind, table, ticket, held);
  const [edited, setEdited] = useState<Edited>();
  // What is written in the editor above is loaded on the way back.
  useRowNews(kind, table, ticket, tab, async () => (!editor || isFocused()) && look());
  // Until the table has been loaded behind it, what the user has just written would pass for a colleague's.
  useAsDialog(writes.isWriting);
  useResumeEffect(() => {
    if (editor) void reload();
  });

  const close = () => setEdited(undefined);
  function giveUp() {
    close();
    if (edited) writes.check(edited);
  }
  /** What is typed for a new row goes by the button that adds it. */
  const keepsOf = ({ title }: RowGroup, button: string, row?: TicketRecord): KeptFor => ({
    record: [ticket, table.of, title, textOf(row?.uuid) || button].join(' '),
    isNew: !row?.uuid,
    subject: () => nameOf(kind, form.getState().values),
  });
  function open(group: RowGroup, row?: TicketRecord) {
    const before = rowsIn(group);
    const opened = row ?? (dialog?.vacant && before.find(dialog.vacant)) ?? { ...group.filter };
    if (!editor) setEdited({ group, before, row: opened, keeps: keepsOf(group, '新增', row) });
    else if (isFocused()) navigate(editor.route, { uuid: ticket, ticket: nameOf(kind, form.getState().values), ...(row && { data: row }) });
  }

  function flip(group: RowGroup, row: TicketRecord, field: string) {
    if (!table.groups.some(one => hasTick(one, rowsIn(one)))) onFirstTick?.();
    ticks.flip(group, row, field);
  }

  const openBatch = (group: RowGroup) =>
    setEdited({ group, before: rowsIn(group), row: {}, isBatch: true, keeps: keepsOf(group, '批量新增') });

  const isNotes = table.looks === 'notes';
  const Lines = linesBy[table.looks ?? 'cells'];
  const canEdit = Boolean(dialog ?? editor);
  const offersAdd = canEdit && (enabled || !table.hidesAdd) && (isThere || isNotes);
  const adding = { type: dialog && !isNotes ? 'solid' : 'clear', size: 'small', disabled: !enabled } as const;

  const shownIn = (group: RowGroup) => rowsIn(group).filter(group.holds ?? Boolean);
  const drawGroup = (group: RowGroup, at: number) => (
    <View key={at} style={styles.group}>
      {(group.title || offersAdd) && (
        <View style={styles.top}>
          <Text style={styles.title}>{group.title}</Text>
          {offersAdd && <Button {...adding} title="新增" onPress={() => open(group)} />}
          {offersAdd && batch && <Button {...adding} title="批量新增" onPress={() => openBatch(group)} />}
        </View>
      )}
      {isThere && (
        <Lines
          columns={group.columns}
          blank={group.blank}
          rows={shownIn(group)}
          ticks={ticks.underWay}
          hasButtons={canEdit}
          {...(enabled && {
            onEdit: canEdit ? row => open(group, row) : undefined,
            onRemove: table.remove && ((row, position) => void writes.remove(group, row, position)),
            onFlip: table.tick && ((row, field) => flip(group, row, field)),
            onMove: (row, direction) => writes.move(group, row, direction),
          })}
        />
      )}
      {isThere && table.empty && shownIn(group).length === 0 && (
        <Empty text={table.empty} loading={isLoading} onRetry={table.retriesEmpty ? () => void reload() : undefined} style={styles.none} />
      )}
    </View>
  );

  return (
    <View style={styles.table}>
      {(isThere || table.groups.length === 1) && table.groups.map(drawGroup)}
      {!isThere && (
        <Empty
          title={isLoading ? '加载中...' : '加载失败'}
          loading={isLoading}
          error={table.looks === 'grid' && error}
          onRetry={() => void reload()}
          style={styles.empty}
        />
      )}
      <Divider style={styles.divider} />
      {(edited || writes.isWriting) && (
        <Overlay>
          {edited && (
            <RowDialog
              row={edited.row}
              keeps={edited.keeps}
              {...(edited.isBatch && batch ? { inputs: [batch.input] } : { inputs: edited.group.inputs ?? [], rules: dialog?.rules })}
              cancels={isNotes}
              onSave={typed => (edited.isBatch ? writes.addSeveral : writes.save)(edited, typed, close)}
              onClose={giveUp}
            />
          )}
          <PureHud visible={writes.isWriting}>
            <Loading />
          </PureHud>
        </Overlay>
      )}
    </View>
  );
}

const tableStyles = styleFactory(theme => ({
  table: { paddingHorizontal: theme.h_spacing_lg, paddingVertical: theme.v_spacing_xs, backgroundColor: theme.fill_base },
  group: { paddingVertical: theme.v_spacing_xs },
  top: { flexDirection: 'row', alignItems: 'center', gap: theme.h_spacing_sm, minHeight: 30, marginBottom: theme.v_spacing_xs },
  title: { flex: 1, fontSize: theme.font_size_base, color: theme.color_text_caption },
  empty: { minHeight: 80 },
  none: { minHeight: 48, paddingTop: theme.v_spacing_md },
  divider: { position: 'absolute', bottom: 0, left: theme.h_spacing_lg, right: 0 },
}));
