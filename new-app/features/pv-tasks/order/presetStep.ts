import dayjs from 'dayjs';

import type { OpenOrder, Step } from './OrderKind';

/** Writes into the form what one of the detail's buttons stands for. These count as edits, so that a reload leaves them alone. */
export function presetStep<Values extends object>({ form, me }: OpenOrder<Values>, { opensBy, presets }: Step<Values>, passes?: boolean) {
  const result = typeof opensBy === 'object' && { [opensBy.field]: passes ? opensBy.codes.resolve : opensBy.codes.reject };
  form.batch(() => {
    for (const [name, value] of Object.entries({ ...result, ...presets?.(me, dayjs()) })) form.change(name, value);
  });
}

export const pathOf = ({ kind, uuid }: { kind: { path: string }; uuid: string }, screen?: string) =>
  `${kind.path}/${encodeURIComponent(uuid)}${screen ? `/${screen}` : ''}`;
