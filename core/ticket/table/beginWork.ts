import dayjs from 'dayjs';
import { pick } from 'es-toolkit';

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
  const begins = step?.ticked?.begins ?? [];
  const begun = readDate(form.getState().values[begins[0] ?? ''], TO_THE_SECOND);
  const isSet = () => form.edits().some(({ at }) => begins.includes(at));
  if (!begun || dayjs().diff(begun, 'hour') < LONG || isSet()) return;
  const times = fillDefaults(pick(step?.fill ?? {}, begins) as Defaults<TicketRecord>, [], {}, { extras: undefined });
  form.batch(() => Object.entries(times).forEach(([name, time]) => form.confirm(name, time)));
}
