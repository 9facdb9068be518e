import { z } from 'zod';

import { endpoint, type Take } from '~/core/api/endpoint';
import { Id, Label, listIn, listOf, rowsOf } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { plain, status } from '~/core/api/takes';
import { isRecord } from '~/core/tools/isRecord';
import { text } from '~/core/workflow/fieldSchemas';

import { DcuRecord, MeterRecord } from './records';

export const scanAndFile = <Body extends object>(method: string) => restRow<Body>(`/QVZ/ScanAndFile/${method}`);

const Filed = z.object({ id: Id, className: Label, name: Label });

/** The filed devices that carry the identifier of a label. */
export const queryMeterByIdentifier = endpoint({
  ...scanAndFile('queryMeterByIdentifier'),
  send: (identifier: string) => ({ json: { identifier } }),
  take: plain(listIn('ids', Filed)),
});

const done = status(1, z.unknown());
const write = <Body extends object>(method: string) => endpoint({ ...scanAndFile<Body>(method), writes: true, take: done });

/** The reply is the record itself: an empty one is none, and one that is nothing but a refusal fails. */
const record =
  <T>(schema: z.ZodType<T>): Take<T | null> =>
  reply => {
    if (!reply) return null;
    const isBare = isRecord(reply) && 'status' in reply && Object.keys(reply).every(key => key === 'status' || key === 'msg');
    if (isBare) done(reply);
    return isBare ? null : plain(schema)(reply);
  };

/** Without a record the load has failed. */
const meter: Take<MeterRecord> = reply => record(MeterRecord)(reply) ?? plain(MeterRecord)(null);

export const queryCreatedMeterInfo = endpoint({ ...scanAndFile<{ meterid?: Id }>('queryCreatedMeterInfo'), take: meter });
export const queryMeterInfo = endpoint({ ...scanAndFile<{ meteraddr: string }>('queryMeterInfo'), take: meter });
export const createMeterInfo = write<MeterRecord>('createMeterInfo');
export const updateMeterInfo = write<MeterRecord>('updateMeterInfo');

/** A server that says nothing has deleted the meter. */
export const removeMeterInfo = endpoint({
  ...scanAndFile<{ meterId: Id }>('removeMeterInfo'),
  writes: true,
  acts: true,
  take: reply => (isRecord(reply) && reply.status != null ? done(reply) : undefined),
});

const MeterEntry = z.object({ meterid: Id, meteraddr: text, name: text });

export const queryMeterList = endpoint({
  ...scanAndFile<{ status: number; orgNo: string }>('queryMeterList'),
  take: plain(listIn('data', MeterEntry)),
});

const groupsOf = <Entry>(entry: z.ZodType<Entry>) => listOf(rowsOf(entry));

const DcuEntry = z.looseObject({ dcuid: Id, dcuname: text });
export type DcuEntry = z.infer<typeof DcuEntry>;

const DcuRoomGroup = z.object({ pds: text, dcus: groupsOf(DcuEntry) });

export const queryDcuList = endpoint({
  ...scanAndFile<{ subburo: string }>('queryDcuList'),
  take: plain(listIn('dcuList', DcuRoomGroup)),
});
export const queryDcuById = endpoint({ ...scanAndFile<{ dcuid: Id }>('queryDcuById'), take: record(DcuRecord) });
export const createDcu = write<DcuRecord>('createDcu');
export const updateDcu = write<DcuRecord>('updateDcu');
export const removeDcu = write<{ dcuid: Id }>('removeDcu');

export const RelatedFilter = { UNBIND: 2, BINDED: 1, ALL: 0 };

const Device = z.object({ id: Id, name: text });
export type Device = z.infer<typeof Device>;

const MeterRelationDevices = z.object({
  meterId: Id.nullish(),
  meteraddr: text,
  model: z.unknown().optional(),
  screens: listOf(z.object({ name: text, data: groupsOf(Device) })),
});
export type MeterRelationDevices = z.infer<typeof MeterRelationDevices>;

export const queryRelationDevice = endpoint({
  ...scanAndFile<{ isRelated: number; meterId?: Id; meteraddr?: string }>('queryRelationDevice'),
  take: record(MeterRelationDevices),
});
export const createRelation = write<Pick<MeterRelationDevices, 'meterId' | 'model'> & { devId?: Id }>('createRelation');
export const delMeterInfo = write<Pick<MeterRelationDevices, 'meterId'> & { devId: Id }>('delMeterInfo');
