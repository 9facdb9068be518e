import { z } from 'zod';

import { endpoint, type Take } from '~/core/api/endpoint';
import { multipart } from '~/core/api/multipart';
import { acknowledged, entity, list, usableList } from '~/core/api/takes';

import { Attachment, RecordItem, SectionScheme, TestReportBaseInfo, TestReportChildInfo, TestReportTypeCode } from './records';

const SERVICE = '/tqfcommon-microservice-business';

/** The service takes its arguments in the query of a POST. */
const operation =
  <Args extends object | undefined>(name: string) =>
  <Payload>(take: Take<Payload>) =>
    endpoint({ name, via: 'olderMicro', path: `${SERVICE}/sybg/${name}`, send: (query: Args) => ({ query }), take });

interface ByUuid {
  uuid?: string | null;
}

/** An operation that changes something. */
const write =
  <Args extends object>(name: string) =>
  <Payload>(take: Take<Payload>) => ({ ...operation<Args>(name)(take), writes: true });

/** The first and the last day of the tests; an empty text sets no bound. */
export interface TestDays {
  syrq: string;
  syrqend: string;
}

export const querySybgBaseInfo = operation<TestDays>('querySybgBaseInfo')(usableList(TestReportBaseInfo));
export const saveSybgBaseInfo = write<TestReportBaseInfo>('saveSybgBaseInfo')(entity(TestReportBaseInfo.nullish()));
export const submitSybgBaseInfo = write<ByUuid>('submitSybgBaseInfo')(acknowledged());
/** Deletes sub-reports too. */
export const deleteSybgBaseInfo = write<ByUuid>('deleteSybgBaseInfo')(acknowledged());
export const verifySybgBaseInfo = write<ByUuid & { shjg?: number; shyj?: string }>('verifySybgBaseInfo')(acknowledged());

export const querySybgChildInfoByBaseId = operation<ByUuid>('querySybgChildInfoByBaseId')(usableList(TestReportChildInfo));
export const getSybgCodes = operation<undefined>('getSybgCodes')(usableList(TestReportTypeCode));
export const getSybgTagmodelDatas = operation<ByUuid>('getSybgTagmodelDatas')(list(RecordItem));

const Scheme = z.object({ data: z.object({ list: z.array(z.unknown()) }) });

/** Null where the server has no scheme for the type; an empty one is a scheme all the same. */
export const getSybgTagmodelsInTree = operation<{ khid?: string | null; sylx?: string | null }>('getSybgTagmodelsInTree')(reply =>
  Scheme.safeParse(reply).success ? list(SectionScheme)(reply) : (acknowledged()(reply) ?? null),
);

export const saveSybgChildInfo = endpoint({
  name: 'saveSybgChildInfo',
  via: 'olderMicro',
  path: `${SERVICE}/sybg/saveSybgChildInfo`,
  send: (fields: Record<string, string>) => ({ body: multipart(fields) }),
  writes: true,
  take: acknowledged(),
});

export const uploadfile = endpoint({
  name: 'uploadfile',
  via: 'olderMicro',
  path: `${SERVICE}/common/uploadfile`,
  send: (file: Blob) => ({ body: multipart({ file, tag: 'SYBG' }) }),
  take: entity(Attachment),
});

export const DOWNLOAD_BASE = `${SERVICE}/sybg/downloadBaseSybg`;
export const DOWNLOAD_CHILD = `${SERVICE}/sybg/downloadChildSybg`;
