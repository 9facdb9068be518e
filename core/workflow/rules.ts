import { isEmpty } from '~/core/form/isEmpty';

import { type Field } from './pairs';

/** A field that must be filled in. It holds whether or not its row has been drawn. */
export interface Rule<Values> {
  field: Field<Values>;
  message: string;
  /** At every step unless given. */
  step?: string;
  /** The one button that it stops, by its intent. */
  on?: string;
  when?: (values: Values) => unknown;
  /** Where being filled in is not what counts. */
  passes?: (values: Values) => boolean;
}

/** By field, the message of the first rule that it breaks, in the order of the table. */
export function checkRules<Values>(rules: readonly Rule<Values>[], values: Values, at: { step: string; intent?: string }) {
  const messages: Record<string, string> = {};
  for (const { field, message, step = at.step, on = at.intent, when, passes } of rules) {
    if (step !== at.step || on !== at.intent || (when && !when(values))) continue;
    if (passes ? !passes(values) : isEmpty(values[field])) messages[field] ??= message;
  }
  return messages;
}
