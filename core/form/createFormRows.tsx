import { memo, type ComponentType, type ReactNode } from 'react';
import { get, type FieldValues, type Path } from 'react-hook-form';

import type { FieldRules } from './rules';
import type { FieldOptions } from './useFieldInput';
import { useFormValue } from './useFormValue';
import { toPath } from './values';

/** The looks of a generation: its rows by the name of their control, and what stands around them. */
export interface Skin<Fields> {
  fields: Fields;
  /** A group of rows under a title. */
  Section: ComponentType<{ title?: string; children: ReactNode }>;
  /** Says to the controls below whether they may only be read, and `useReadOnly` what is said above. */
  ReadOnly: ComponentType<{ readOnly: boolean; children: ReactNode }>;
  useReadOnly: () => boolean;
  /** What a row that may only be read is given besides. */
  readOnlyProps?: object;
}

/** The record that a row stands in comes first: the part of the values that `at` names, else all of them. */
type Ask<Values, Answer> = (record: Values, all: FieldValues) => Answer;

interface Conditions<Values> {
  rules?: FieldRules | Ask<Values, FieldRules | undefined>;
  shownWhen?: Ask<Values, unknown>;
  readOnlyWhen?: Ask<Values, unknown>;
}

/** A list's member may also stand in brackets, which the types don't look into. */
type Name<Values> = Path<Values> | `${string}[${string}`;

/** The control's own properties, with a name that the record has. */
type Named<Props, Values> = { [Key in keyof Props]: Key extends 'name' ? Name<Values> : Props[Key] };

type Own<Field, Values> = Conditions<Values> &
  (Field extends ComponentType<infer Props> ? Named<Omit<Props, keyof Conditions<Values>>, Values> : never);

/** One row of a form, as data: where its value is, how it is edited, and when. */
export type RowOf<Fields extends Record<string, ComponentType<never>>, Values = FieldValues> = {
  [Name in keyof Fields]: (Name extends 'text' ? { control?: Name } : { control: Name }) & Own<Fields[Name], Values>;
}[keyof Fields];

interface AnyRow extends Conditions<FieldValues> {
  name?: string;
  /** Of a row that fills several fields. */
  nameMap?: Record<string, string | null | undefined>;
  control?: string;
  field?: FieldOptions;
}

/** Makes the component that draws a form's rows in one generation's looks. */
export function createFormRows<Fields extends Record<string, ComponentType<never>>>({
  fields,
  Section,
  ReadOnly,
  useReadOnly,
  readOnlyProps,
}: Skin<Fields>) {
  const Row = memo(function Row({ row, at }: { row: AnyRow; at?: string }) {
    const { control = 'text', name, nameMap, rules, shownWhen, readOnlyWhen, field, ...props } = row;
    const ask = <Answer,>(question: Ask<FieldValues, Answer> | undefined, all: FieldValues) =>
      question?.(at ? (get(all, toPath(at)) ?? {}) : all, all);
    const mode = useFormValue(all => {
      if (shownWhen && !ask(shownWhen, all)) return 'hidden';
      return ask(readOnlyWhen, all) ? 'locked' : 'open';
    });
    const isFormReadOnly = useReadOnly();
    if (mode === 'hidden') return null;

    const Field = fields[control] as ComponentType<Record<string, unknown>>;
    const isLocked = mode === 'locked';
    const askRules = typeof rules === 'function' ? (all: FieldValues) => ask(rules, all) : rules;
    // What users can't edit they can't put right either.
    const options: FieldOptions = { ...field, rules: askRules, unchecked: isLocked || isFormReadOnly };
    const pathOf = (own: string) => (at ? `${at}.${own}` : own);
    const names = {
      ...(name && { name: pathOf(name) }),
      ...(nameMap && { nameMap: Object.fromEntries(Object.entries(nameMap).map(([from, to]) => [from, to && pathOf(to)])) }),
    };
    return (
      <ReadOnly readOnly={isLocked}>
        <Field {...(isFormReadOnly && readOnlyProps)} {...props} {...names} {...(isLocked && readOnlyProps)} field={options} />
      </ReadOnly>
    );
  });

  return function FormRows<Values = FieldValues>({
    rows,
    at,
    title,
  }: {
    rows: readonly RowOf<Fields, Values>[];
    /** The path of the record that the rows' names start from. */
    at?: string;
    title?: string;
  }) {
    return (
      <Section title={title}>
        {(rows as unknown as AnyRow[]).map((row, index) => (
          <Row key={`${index} ${row.name}`} row={row} at={at} />
        ))}
      </Section>
    );
  };
}
