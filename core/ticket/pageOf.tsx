import { createContext, use, useMemo, type ComponentType } from 'react';

import { FormRows, type OwnFieldProps, type Row } from '~/core/fields/FormRows';
import { SafeInputScrollView } from '~/core/kit/SafeInputScrollView';
import { noop } from '~/core/tools/basics';
import { TO_THE_MINUTE, TO_THE_SECOND } from '~/core/workflow/defaults';
import type { PageProps } from '~/core/workflow/WorkflowKind';

import { FieldStaticDataPicker, FieldStepResult } from './fields/FieldStaticDataPicker';
import { FieldLongLabelText, FieldLongLabelTextEdit, LabelText } from './fields/LongLabel';
import { FieldFreeEditUser, FieldInputAndPicker } from './fields/names';
import { FieldSafeProductionOrgPicker, FieldSafeProductionOrgPickerMultipleAndInput } from './fields/people';
import { FieldStationPicker, WorkDemandDevicePicker } from './fields/place';
import { Sentence } from './fields/Sentence';
import { TaskAssets } from './fields/TaskAssets';
import { nodeOf, pairOf, stemOf } from './model/formOf';
import { keyOf, textOf } from './model/names';
import type { FieldRow, TicketRow } from './model/rows';
import type { TicketKind, TicketRecord } from './model/TicketKind';
import { ServerTable } from './table/ServerTable';
import { FieldFactoryPicker } from './units/FactoryPickerByDictCode';
import { FieldFactoryPicker as FieldListedFactoryPicker } from './units/OrgListFactoryPicker';

/** The id of the ticket around, whether it is the user's turn with it, and what he begins with its first tick. */
const TicketContext = createContext({ ticket: '', mayAct: false, beginWork: noop });

const WITH_AUDIO = ['image', 'audio'] as const;

const drawnBy = <More,>(Field: NoInfer<ComponentType<OwnFieldProps & More>>, more: More) => ({
  control: 'own' as const,
  Field: (props: OwnFieldProps) => <Field {...props} {...more} />,
});

function fieldOf(kind: TicketKind, row: FieldRow, beside: readonly TicketRow[]): Row<TicketRecord> {
  const bound = { name: pairOf(kind, row)?.node ?? row.name, label: row.label, shownWhen: row.shownWhen };
  switch (row.type) {
    case 'shown': {
      if (row.above) return { ...bound, control: 'own', Field: FieldLongLabelText };
      const { as } = row;
      return { ...bound, control: 'value', field: as && { format: value => as(textOf(value)) } };
    }
    case 'input': {
      const looks = {
        placeholder: '请输入',
        ...(row.numeric && { keyboardType: 'numeric' as const }),
        ...(row.multiline && { multiline: true }),
        extra: row.unit,
      };
      return row.above ? { ...bound, ...drawnBy(FieldLongLabelTextEdit, looks) } : { ...bound, ...looks };
    }
    case 'time': {
      const { toTheMinute, settles } = row;
      return { ...bound, control: 'date', type: 'datetime', storedAs: toTheMinute ? TO_THE_MINUTE : TO_THE_SECOND, settles };
    }
    case 'phone':
      // Any text will do: a dispatcher may have only an extension.
      return { ...bound, control: 'phone', of: nodeOf(kind, beside, row.of), rules: {} };
    case 'images':
      return { ...bound, control: 'images', mediaType: row.audio ? WITH_AUDIO : 'image', maxLength: 5 };
    case 'person':
    case 'people': {
      const several = row.type === 'people' ? { multiple: true, separator: row.separator ?? '，' } : {};
      const picking = { type: row.picks ?? ('USER' as const), placeHolder: '请选择', ...several };
      if (row.anyUnit) return { ...bound, control: 'person', ...picking };
      const isTyped = row.type === 'people' && row.typed;
      return { ...bound, ...drawnBy(isTyped ? FieldSafeProductionOrgPickerMultipleAndInput : FieldSafeProductionOrgPicker, picking) };
    }
    case 'user': {
      const nameMap = { userName: row.name, userNo: keyOf(kind, `${stemOf(row.name)}_id`) };
      return { ...bound, control: 'organization', pickable: 'U', nameMap, placeHolder: '请选择' };
    }
    case 'names':
      return { ...bound, ...drawnBy(FieldFreeEditUser, { multiple: row.multiple }) };
    case 'pickOrType':
      return { ...bound, name: row.name, ...drawnBy(FieldInputAndPicker, { node: bound.name }) };
    case 'result': {
      if (row.codes) return { ...bound, control: 'code', codeType: row.codes, placeHolder: '请选择' };
      const data = [row.no, row.yes].map((name, value) => ({ value: String(value), name }));
      if (row.bare) return { ...bound, ...drawnBy(FieldStepResult, { data }) };
      return { ...bound, ...drawnBy(FieldStaticDataPicker<(typeof data)[number]>, { data }) };
    }
    case 'unit':
      return { ...bound, control: 'own', Field: row.listed ? FieldListedFactoryPicker : FieldFactoryPicker };
    case 'station':
    case 'devices':
      return { ...bound, ...drawnBy(row.type === 'station' ? FieldStationPicker : WorkDemandDevicePicker, { site: row.site }) };
  }
}

/** A row that is bound to no field. */
const block = (Field: ComponentType<OwnFieldProps>): Row<TicketRecord> => ({ control: 'own', name: '', Field });

function formRowOf(kind: TicketKind, row: TicketRow, beside: readonly TicketRow[], tab?: string) {
  if ('name' in row) return fieldOf(kind, row, beside);
  if (row.type === 'sentence') return block(({ disabled }) => <Sentence lines={row.lines} disabled={disabled} />);
  if (row.type === 'kept') {
    return block(function Files({ disabled }) {
      const { ticket, mayAct } = use(TicketContext);
      return <TaskAssets {...row.files} kind={kind} ticket={ticket} disabled={disabled || !mayAct} />;
    });
  }
  if (row.type !== 'table') return block(() => (row.type === 'caption' ? <LabelText label={row.label} /> : <LabelText text={row.label} />));
  return block(function Table({ disabled }) {
    const { ticket, mayAct, beginWork } = use(TicketContext);
    const isWork = Object.values(kind.steps).some(({ ticked }) => ticked?.table === row.table);
    return (
      <ServerTable
        kind={kind}
        table={row.table}
        tab={tab}
        ticket={ticket}
        enabled={mayAct && !disabled && ticket !== ''}
        onFirstTick={isWork ? beginWork : undefined}
      />
    );
  });
}

/** Makes the page of a tab from a kind's rows. */
export function pageOf(kind: TicketKind, rows: readonly TicketRow[], tab?: string) {
  const groups: { title?: string; rows: Row<TicketRecord>[] }[] = [{ rows: [] }];
  for (const row of rows) {
    if (row.type === 'section') groups.push({ title: row.label, rows: [] });
    else groups.at(-1)?.rows.push(formRowOf(kind, row, rows, tab));
  }

  return function TicketPage({ record: { uuid }, mayAct, beginWork }: PageProps) {
    const around = useMemo(() => ({ ticket: uuid ?? '', mayAct, beginWork }), [uuid, mayAct, beginWork]);
    return (
      <TicketContext value={around}>
        <SafeInputScrollView>
          {groups.map((group, at) => (
            <FormRows<TicketRecord> key={at} {...group} />
          ))}
        </SafeInputScrollView>
      </TicketContext>
    );
  };
}
