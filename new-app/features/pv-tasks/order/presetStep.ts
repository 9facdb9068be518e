import dayjs from 'dayjs';

import type { OpenOrder, Step } from './OrderKind';

/** Writes into the form what one of the detail's buttons stands for. A reload leaves these alone. */
export function presetStep<Values extends object>({ form, me }: OpenOrder<Values>, { opensBy, presets }: Step<Values>, passes?: boolean) {
  const result = typeof opensBy === 'object' && { [opensBy.field]: passes ? opensBy.codes.resolve : opensBy.codes.reject };
  form.fill({ ...result, ...presets?.(me, dayjs()) });
}

export const pathOf = ({ kind, uuid }: { kind: { path: string }; uuid: string }, screen?: string) =>
  `${kind.path}/${encodeURIComponent(uuid)}${screen ? `/${screen}` : ''}`;
