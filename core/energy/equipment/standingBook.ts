import { z } from 'zod';

import { endpoint, type Take } from '~/core/api/endpoint';
import { Label, listOf, Shown } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { result, status } from '~/core/api/takes';

import { pageOf } from './pageOf';

const StandingBookEntry = z.looseObject({
  id: Shown,
  serialNumber: Shown,
  deviceName: Label,
  maintenance: Shown,
  nextMaintenanceDate: Shown,
});
export type StandingBookEntry = z.infer<typeof StandingBookEntry>;

const MaintenancePeriod = z.object({ date: Shown, state: Label, devId: Shown });
const RepairRecord = z
  .object({ recordDate: Shown, state: Label, devId: Shown })
  .transform(({ recordDate, ...record }) => ({ ...record, date: recordDate }));

/** A maintenance period or a repair. */
export type CardRow = z.infer<typeof MaintenancePeriod>;

const RecordAttachment = z.object({ url: Label, fileName: Label, recordId: Shown });
export type RecordAttachment = z.infer<typeof RecordAttachment>;

export interface UploadedPicture {
  fileName?: string;
  url?: string;
}

interface Page {
  dwbm: Shown;
  start: number;
  limit: number;
}

interface OfDay {
  nodeId: Shown;
  date: Shown;
}

interface Upload extends OfDay {
  userName?: string;
  sysUserName?: string;
  imgs: UploadedPicture[];
}

/** The calls of one area's standing book. Its list counts the pages from `firstPage`, the card always from 0. */
export function standingBook(path: string, firstPage: number) {
  const operation = <Args extends object, Payload>(type: string, take: Take<Payload>) =>
    endpoint({ ...restRow(path), name: `${path}/${type}`, send: (args: Args) => ({ json: { type, ...args } }), take });
  const done = status('1', z.unknown());

  const tab = (type: string, deletion: string, row: z.ZodType<CardRow>) => ({
    rows: operation<Page & { year: string }, CardRow[]>(type, pageOf(row)),
    files: operation<OfDay, RecordAttachment[]>(`${type}Files`, result('1', listOf(RecordAttachment))),
    upload: { ...operation<Upload, unknown>(`${type}Upload`, done), writes: true },
    remove: { ...operation<{ records: Shown[] }, unknown>(deletion, done), writes: true },
  });

  return {
    firstPage,
    entries: operation<Page, StandingBookEntry[]>('query', result('1', listOf(StandingBookEntry))),
    maintenance: tab('record', 'delRecordFiles', MaintenancePeriod),
    recondition: tab('repair', 'delRepairFiles', RepairRecord),
  };
}

export type StandingBook = ReturnType<typeof standingBook>;
export type TabCalls = StandingBook['maintenance'];
