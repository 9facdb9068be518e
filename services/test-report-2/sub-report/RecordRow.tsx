import { createElement, memo, use, type ComponentType } from 'react';

import { usePickDevice } from '~/core/equipment/usePickDevice';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { FieldTextInput } from '~/core/form/FieldTextInput';
import { useFormInstance } from '~/core/form/Form';
import { useFieldValue } from '~/core/form/useFormValue';
import { getOrganizationKey } from '~/core/people/organizationKey';
import { usePickOrganization } from '~/core/people/usePickOrganization';
import { PickerField } from '~/core/pick/PickerField';
import { usePickList } from '~/core/pick/usePickList';

import type { RecordScheme } from '../records';
import { readSegment, withSegment, writePick, type Place } from './editing';
import { getRecordDisplayFieldName, getRecordValueFieldName, RecordKind } from './scheme';
import { getSegment } from './segments';

interface RecordProps extends Place {
  scheme: RecordScheme;
}

/** The names of records are longer than the labels of other forms. */
const longLabel = { width: 128 };

function TextInputRecord({ scheme, ...place }: RecordProps) {
  const form = useFormInstance();
  const name = getRecordValueFieldName(scheme);
  return (
    <FieldTextInput
      name={name}
      label={scheme.tagmc}
      labelStyle={longLabel}
      extra={scheme.unit ?? undefined}
      value={getSegment(useFieldValue<string | undefined>(name), place.index) ?? ''}
      field={{ parse: typed => withSegment(form, name, place, String(typed)) }}
      // Else it would keep the text of a segment that has been removed.
      freeInput={false}
    />
  );
}

/** Gets the code that the record holds, if any, and hands on what is picked. */
type OpenPicker = (held: string | undefined, write: (picked: { value: string; name: string }) => void) => unknown;

function PickedRecord({ scheme, open, ...place }: RecordProps & { open: OpenPicker }) {
  const form = useFormInstance();
  const held = () => readSegment(form, getRecordValueFieldName(scheme), place) || undefined;
  return (
    <PickerField<string>
      name={getRecordDisplayFieldName(scheme)}
      label={scheme.tagmc}
      labelStyle={longLabel}
      disabled={use(FormReadOnlyContext)}
      // Those of the other tested units stand in the same text.
      field={{ textOf: text => String(text ?? '') }}
      textOf={text => getSegment(text, place.index)}
      onOpen={() => open(held(), picked => writePick(form, scheme, place, picked))}
    />
  );
}

function UserRecord(props: RecordProps) {
  const pick = usePickOrganization();
  const open: OpenPicker = (held, write) =>
    pick({
      pickable: 'U',
      defaultPickedKeys: held ? [getOrganizationKey(held, 'U')] : undefined,
      onPicked: ({ user }) => {
        if (user) write({ value: user.userNo, name: user.userName });
      },
    });
  return <PickedRecord {...props} open={open} />;
}

function DeviceRecord(props: RecordProps) {
  const pick = usePickDevice();
  const open: OpenPicker = (held, write) =>
    pick({
      defaultPickedDeviceIds: held ? [held] : undefined,
      onPicked: ({ nodes: [device] }) => device && write({ value: String(device.entityId), name: device.name ?? '' }),
    });
  return <PickedRecord {...props} open={open} />;
}

function SelectRecord(props: RecordProps) {
  const pick = usePickList();
  return <PickedRecord {...props} open={(_, write) => pick({ data: props.scheme.codelist, onFinish: ([code]) => code && write(code) })} />;
}

const widgets = new Map<unknown, ComponentType<RecordProps>>([
  [RecordKind.choice, SelectRecord],
  [RecordKind.device, DeviceRecord],
  [RecordKind.user, UserRecord],
]);

/** One record of a sub-report, edited in the way of its kind unless the form around may only be read. */
export const RecordRow = memo(function RecordRow(props: RecordProps) {
  return createElement(widgets.get(props.scheme.taglx) ?? TextInputRecord, props);
});
