import dayjs from 'dayjs';
import { omit } from 'es-toolkit';

import type { OpenOrder, Step } from './OrderKind';

/** The field that a step needs and only its button writes. What the record holds there is of an earlier round. */
export const neededBy = <Values extends object>({ opensBy, needs }: Step<Values>) => (typeof opensBy === 'object' ? opensBy.field : needs);

/** Writes into the form what one of the detail's buttons stands for. A reload leaves these alone, and they leave alone what the user wrote. */
export function presetStep<Values extends object>({ form, me }: OpenOrder<Values>, { opensBy, presets }: Step<Values>, passes?: boolean) {
  const result = typeof opensBy === 'object' && { [opensBy.field]: passes ? opensBy.codes.resolve : opensBy.codes.reject };
  const given: Record<string, unknown> = { ...presets?.(me, dayjs()) };
  const written = form.edits().map(({ at }) => at);
  form.fill({ ...omit(given, written), ...result });
}

export const pathOf = ({ kind, uuid }: { kind: { path: string }; uuid: string }, screen?: string) =>
  `${kind.path}/${encodeURIComponent(uuid)}${screen ? `/${screen}` : ''}`;
