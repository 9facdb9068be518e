import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { multipart } from '~/core/api/multipart';
import { AsText, fields, Label } from '~/core/api/replyParts';
import { entity, simple, usableList, usablePage, withRecord } from '~/core/api/takes';
import { nonNullableObject } from '~/core/tools/nonNullableObject';
import { entriesOf, text } from '~/core/workflow/fieldSchemas';

import { RepairTaskStatus } from '../records';

export const AttachmentItemScheme = z.object({
  uuid: z.string(),
  attachUrl: z.string(),
  ywType: text,
  ywUuid: text,
  createTime: text,
  fileId: text,
  fileName: text,
});
/** One that lost its address costs nobody the order, and travels back with it. */
const HeldAttachment = AttachmentItemScheme.extend(fields(text, 'uuid', 'attachUrl'));
export type Attachment = z.infer<typeof HeldAttachment>;

/** The repair order of a PV station. It has the steps of the others, and spells many of their fields otherwise. */
// prettier-ignore
export const repairTaskScheme = () => z.object({
  uuid: z.string(), businessModel: text, taskNo: text, status: text, statusName: text, recordFlag: text,
  businessSource: text, factoryId: text, factoryName: text, address: text, contactName: text, telephone: text,
  faultPhenomenon: text, urgencyLevel: text, repairDeptNo: text, repairDeptName: text, fzrId: text, fzrName: text, fzrPhone: text,
  slrId: text, slrName: text, slTime: text,
  arriveTime: text, debugTime: text, recoverPowerTime: text, repairRecord: text, repairManId: text, repairManName: text,
  fzrLongitude: text, fzrLatitude: text, attachmentList: entriesOf(HeldAttachment),
  gdrId: text, gdrName: text, gdTime: text,
  relaEventId: text, relaRepairUuid: text, relaRepairTaskno: text,
  buroNo: text, subburoNo: text, createId: text, createTime: text, lastModifyId: text, lastModifyTime: text,
});

const Stored = repairTaskScheme();
export type RepairTaskRow = z.infer<typeof Stored>;
const Draft = Stored.extend({ uuid: z.string().nullish() });
export type DNRepair = z.infer<typeof Draft>;

const AT = 'pdm-microservice-business/pdm/repair';
const via = 'olderMicro';
const businessModel = '20';

/** Those that are not finished. */
export const getRepairTaskList = endpoint({
  name: 'dn/repair/list',
  via,
  method: 'get',
  path: `${AT}/not-end/page`,
  send: (params: { pageNo: number; pageSize: number; orgNo?: string }) => ({ query: { businessModel, ...params } }),
  take: usablePage(Stored),
});

export const getRepairTask = endpoint<string, DNRepair>({
  name: 'dn/repair/task',
  via,
  path: `${AT}/init`,
  send: uuid => ({ query: { flag: '1', businessModel, uuid } }),
  take: entity(Stored),
});

/** What a new order starts with. */
export const initRepairTask = endpoint<{ orgNo?: string }, DNRepair>({
  name: 'dn/repair/new',
  via,
  path: `${AT}/init`,
  send: ({ orgNo }) => ({ query: { flag: '0', businessModel, subburo: orgNo } }),
  take: entity(Draft.transform(nonNullableObject)),
});

export const postRepairTask = endpoint<{ values: DNRepair; mode: 'save' | 'send' }, DNRepair>({
  name: 'dn/repair/post',
  via,
  path: ({ values, mode }) => `${AT}/${encodeURIComponent(values.status || RepairTaskStatus.GZSL)}/${mode}`,
  send: ({ values }) => ({ json: values }),
  writes: true,
  take: withRecord(entity(Stored)),
});

const Station = z.object({ id: AsText, name: Label, namePy: text });
export type Station = z.infer<typeof Station>;

export const getStationList = endpoint<undefined, Station[]>({
  name: 'dn/repair/station/list',
  via,
  method: 'get',
  path: `${AT}/station/list`,
  send: () => ({ query: { businessModel } }),
  take: usableList(Station),
});

export const getStation = endpoint({
  name: 'dn/repair/station',
  via,
  method: 'get',
  path: `${AT}/station/get`,
  send: (id: string) => ({ query: { businessModel, id } }),
  take: entity(Station.extend({ contactname: text, telephone: text, address: text, longitude: text, latitude: text })),
});

export const uploadAttachment = endpoint({
  name: 'dn/repair/attachment/upload',
  via,
  path: `${AT}/attachment/upload`,
  send: ({ uuid, fileName, file }: { uuid: string; fileName: string; file: Blob }) => ({
    body: multipart({ uuid, fileName, uploadFile: file }),
  }),
  writes: true,
  take: entity(AttachmentItemScheme),
});

export const deleteAttachment = endpoint({
  name: 'dn/repair/attachment/delete',
  via,
  path: `${AT}/attachment/delete`,
  send: (query: { uuid: string; attachmentUuid: string }) => ({ query }),
  writes: true,
  take: simple(),
});
