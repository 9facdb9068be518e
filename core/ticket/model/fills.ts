import { readDate } from '~/core/form/dateText';
import { TO_THE_SECOND, whenOpened, type FillSources } from '~/core/workflow/defaults';

import type { TicketRecord } from './TicketKind';

type Sources = FillSources<TicketRecord>;

/** So many minutes after the time in a field, or after now. */
export const later =
  (minutes: number, field?: string) =>
  (sources: Sources): string =>
    ((field && readDate(sources.values[field], TO_THE_SECOND)) || sources.now).add(minutes, 'minute').format(TO_THE_SECOND);

export const now = later(0);
/** For what was received or begun before: unlike `now`, it does not follow the user's return to the app. */
export const opened = whenOpened();

export const myUnit = ({ user }: Sources) => user && { value: user.orgNo, name: user.orgName };

/** The person or people in two other fields. */
export const sameAs =
  (id: string, name: string) =>
  ({ values }: Sources) => ({ id: values[id], name: values[name] });

/** For a field that stays empty once it has been stored so. */
export const ifMissing = (field: string, fill: (sources: Sources) => unknown) => (sources: Sources) =>
  sources.values[field] == null ? fill(sources) : undefined;

/** Of a result. */
export const yes = () => ({ value: '1' });
