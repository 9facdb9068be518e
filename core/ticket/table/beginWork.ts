import dayjs from 'dayjs';
import { partition, pick } from 'es-toolkit';

import { readDate } from '~/core/form/dateText';
import type { FormInstance } from '~/core/form/FormInstance';
import { fillDefaults, TO_THE_SECOND, type Defaults } from '~/core/workflow/defaults';

import type { RowTable } from '../model/RowTable';
import type { TicketKind, TicketRecord } from '../model/TicketKind';

/** In hours. A sooner tick may stand for what was done since the ticket was opened. */
const LONG = 4;

/** For the first tick: whoever has opened the ticket long before, as in the evening, has only looked at it until now. */
export function beginWork(form: FormInstance, { steps }: TicketKind, table: RowTable) {
  const step = Object.values(steps).find(({ ticked }) => ticked?.table === table);
  const { begins = [], ordered = '' } = step?.ticked ?? {};
  if (begins.length === 0) return;
  const { values } = form.getState();
  const isOld = (name: string) => dayjs().diff(readDate(values[name], TO_THE_SECOND), 'hour') >= LONG;
  const set = form.edits().map(({ at }) => at);
  const [own, filled] = partition(begins, name => set.includes(name));
  // What he has set for the evening was done then.
  if (own.some(isOld) || !filled.some(isOld)) return;
  const names = set.includes(ordered) ? filled : [ordered, ...filled];
  const times = fillDefaults(pick(step?.fill ?? {}, names) as Defaults<TicketRecord>, [], pick(values, own), { extras: undefined });
  form.batch(() => Object.entries(pick(times, names)).forEach(([name, time]) => form.confirm(name, time)));
}
