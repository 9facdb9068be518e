import { mapValues } from 'es-toolkit';

import { validateRules, type FieldRule } from '~/core/form/rules';
import type { TicketRecord } from '~/core/ticket/model/TicketKind';
import { now, TO_THE_MINUTE, type Defaults } from '~/core/workflow/defaults';

import { Status } from './powerStartStop';
import { stepRows, type Initialize, type StepRow } from './stepRows';

export interface StepFieldSpec {
  name: string;
  required: boolean;
  rules?: (values: TicketRecord) => FieldRule;
  initialize?: Initialize | null;
  /** It belongs to its step's second set: the repeated outage, or the temporary restore. */
  isBranch: boolean;
}

const initializeTimeField = now(TO_THE_MINUTE);

/** The result whose "0" a reason explains; nothing for any other key. */
export const flagOf = (name: string) => (name.endsWith('Reason') ? name.replace(/Reason$/, 'Flag') : undefined);

function defaultOf(name: string): Initialize | undefined {
  // A step's own person is the one to whom the ticket was handed.
  if (/r(Id|Name)$/.test(name) && !name.startsWith('tj')) return ({ values }) => values[`tj${name}`];
  return name.endsWith('Time') ? initializeTimeField : undefined;
}

export const isInBranch = ({ name, isBranch }: Pick<StepRow, 'name' | 'isBranch'>) => isBranch ?? /^(tj)?(zc|ls)/.test(name);

type Entry = Partial<StepFieldSpec> & { name: string };

/** What an entry does not say follows from its key. */
function finizalize(entry: Entry): StepFieldSpec {
  const { name, required = /(rName|Time|Flag)$/.test(name), initialize = defaultOf(name) } = entry;
  const flag = flagOf(name);
  const rules: StepFieldSpec['rules'] = flag ? values => (values[flag] === '0' ? { required: true, range: [0, 100] } : {}) : undefined;
  return { name, required, initialize, rules, isBranch: isInBranch(entry) };
}

const paired: readonly StepRow['input'][] = ['unit', 'user', 'PZR', 'ZXR', 'device', 'devices'];

function entriesOf({ name, input, decides, required, isBranch, initialize, startsEmpty }: StepRow): Entry[] {
  if (input === 'shown' || input === 'stressed' || decides === 'settled') return [];
  if (!paired.includes(input)) return [{ name, required, isBranch, initialize: startsEmpty ? null : undefined }];
  return [
    { name: `${name}Id`, isBranch, initialize: initialize?.id },
    { name: `${name}Name`, required, isBranch, initialize: initialize?.name },
  ];
}

/** By step, the keys that it edits and sends. */
const STEP_FIELDS = mapValues(stepRows, rows => rows.flatMap(entriesOf).map(finizalize));

/** A draft is edited as the application. */
export const stepOf = ({ status }: TicketRecord) => (!status || status === Status.Start ? Status.Step1 : status);

export const fieldsAt = (step: string) => STEP_FIELDS[step] ?? [];

const outageSteps: readonly string[] = [Status.Step1, Status.Step2, Status.Step3];
export const isOutageStep = (step: string) => outageSteps.includes(step);

export const isBranchActive = (step: string, { reFlag, sdType }: TicketRecord) => (isOutageStep(step) ? reFlag === '1' : sdType === '2');

export const activeFieldsAt = (step: string, values: TicketRecord) =>
  fieldsAt(step).filter(({ isBranch }) => isBranch === isBranchActive(step, values));

/** By key, what is wrong in the set of the ticket's step that counts. */
export function validateStep(values: TicketRecord) {
  const messages: Record<string, string> = {};
  for (const { name, required, rules } of activeFieldsAt(stepOf(values), values)) {
    const message = rules ? validateRules(rules(values), values[name], '此项') : required && !values[name] && '此项必填';
    if (message) messages[name] = message;
  }
  return messages;
}

/** A key that the ticket holds, even as an empty text, stays. The first outage leaves the repeated one's fields empty. */
export const stepDefaults = mapValues(STEP_FIELDS, (fields, step): Defaults<TicketRecord> => {
  const fillOf =
    ({ name, isBranch, initialize }: StepFieldSpec): Initialize =>
    sources => {
      const isAhead = isBranch && isOutageStep(step) && !isBranchActive(step, sources.values);
      return isAhead || sources.values[name] != null ? undefined : initialize?.(sources);
    };
  return Object.fromEntries(fields.flatMap(field => (field.initialize ? [[field.name, fillOf(field)]] : [])));
});
