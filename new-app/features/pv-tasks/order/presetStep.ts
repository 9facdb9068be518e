import dayjs from 'dayjs';
import { omit } from 'es-toolkit';

import type { OpenOrder, Step } from './OrderKind';

/** Writes into the form what one of the detail's buttons stands for. A reload leaves these alone, and they leave alone what the user wrote. */
export function presetStep<Values extends object>({ form, me }: OpenOrder<Values>, { opensBy, presets }: Step<Values>, passes?: boolean) {
  const result = typeof opensBy === 'object' && { [opensBy.field]: passes ? opensBy.codes.resolve : opensBy.codes.reject };
  const given: Record<string, unknown> = { ...presets?.(me, dayjs()) };
  const written = form.edits().map(({ at }) => at);
  form.fill({ ...omit(given, written), ...result });
}

export const pathOf = ({ kind, uuid }: { kind: { path: string }; uuid: string }, screen?: string) =>
  `${kind.path}/${encodeURIComponent(uuid)}${screen ? `/${screen}` : ''}`;
