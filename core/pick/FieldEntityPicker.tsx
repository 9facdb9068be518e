import { use, type ReactNode } from 'react';

import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { useFormInstance } from '~/core/form/Form';

import { PickerField, type PickerFieldProps } from './PickerField';

/** Which field of a picked record goes into which field of the form. */
export type NameMap = Record<string, string | null | undefined>;

/** Writes one picked record, or several, into the form. */
export type WriteEntities = (picked: object | readonly object[]) => void;

export interface EntityFieldProps extends Omit<PickerFieldProps, 'name'> {
  nameMap: NameMap;
  /** The field that the box shows; the one that takes the record's name unless given. */
  name?: string;
  /** The record's fields that may hold its name, the likeliest first. */
  mayNameEntityFields?: readonly string[];
  multiple?: boolean;
  multipleSeparator?: string;
  /** Stands in the row in place of the box, or around it. */
  children?: ReactNode | ((tools: { renderPicker: () => ReactNode; onPicked: WriteEntities }) => ReactNode);
}

export interface FieldEntityPickerProps extends EntityFieldProps {
  /** Opens a picker, and hands its result to `write`. */
  onPick?: (write: WriteEntities) => void;
}

const entityNames = ['name', 'title', 'label'];

/** A row to pick records in that the form holds as several fields of text. */
export function FieldEntityPicker({
  nameMap,
  mayNameEntityFields = entityNames,
  name = mayNameEntityFields.map(field => nameMap[field]).find(Boolean) ?? Object.values(nameMap).find(Boolean) ?? '',
  multiple = false,
  multipleSeparator = ',',
  onPick,
  disabled = use(FormReadOnlyContext),
  children,
  ...props
}: FieldEntityPickerProps) {
  const form = useFormInstance();
  const onPicked: WriteEntities = picked => {
    const records = [picked].flat() as Record<string, unknown>[];
    const kept = multiple ? records : records.slice(0, 1);
    form.batch(() => {
      for (const [from, to] of Object.entries(nameMap)) {
        if (to) form.change(to, kept.map(record => record[from] ?? '').join(multipleSeparator));
      }
    });
  };
  return (
    <PickerField<string> {...props} name={name} disabled={disabled} textOf={text => text} onOpen={() => onPick?.(onPicked)}>
      {children === undefined
        ? undefined
        : renderPicker => (typeof children === 'function' ? children({ renderPicker, onPicked }) : children)}
    </PickerField>
  );
}
