import { z } from 'zod';

import { fields } from '~/core/api/replyParts';
import { readDate } from '~/core/form/dateText';
import { addresses, entriesOf, figure, text } from '~/core/workflow/fieldSchemas';

// Fields that the app doesn't know travel back as they came, at every depth.

export const TourTaskStatus = { DRAFT: '0', EXECUTE: '1', APPROE: '2', ARCHIVE: '3', END: '4' } as const;

export const NORMAL = '正常';
export const ABNORMAL = '异常';

const SubAsset = z.looseObject({
  subassetId: figure,
  subassetName: text,
  subassetDataList: entriesOf(z.looseObject({ name: text, value: figure })),
  subassetStateList: entriesOf(
    z.looseObject({ ...fields(text, 'name', 'state', 'errDescribe', 'errHarm', 'errAdvice'), fjUuids: addresses }),
  ),
});

const Cabinet = z.looseObject({ assetName: text, state: text, subAssetList: entriesOf(SubAsset), fjUuids: addresses });
export type Cabinet = z.infer<typeof Cabinet>;

/** What a distribution patrol finds at one of its objects. */
const Report = z.looseObject({
  ...fields(text, 'devName', 'jlContent', 'xsxjContent'),
  screenList: entriesOf(Cabinet),
  otherScreenList: entriesOf(Cabinet),
  powerTransformaterList: entriesOf(Cabinet),
  fjUuids: addresses,
});
export type Report = z.infer<typeof Report>;

/** The lists of a report that hold cabinets, with their titles. */
export const cabinetGroups = [
  ['screenList', '计量柜'],
  ['otherScreenList', '配电柜'],
  ['powerTransformaterList', '变压器'],
] as const;

/** All cabinets of a report, each with its path from there. */
export const cabinetsOf = (report: Report) =>
  cabinetGroups.flatMap(([group]) => (report[group] ?? []).map((cabinet, at) => ({ cabinet, path: `${group}.${at}` })));

export const StandardStatus = { NORMAL: '1', ABNORMAL: '-1' } as const;

const PatrolRouteDevice = z.looseObject({
  id: figure,
  ...fields(text, 'idbm', 'name', 'cls', 'errorinfo', 'qxUuid', 'qxMs', 'ia', 'ua', 'ib', 'ub', 'ic', 'uc', 'pft', 'pt', 'supwh', 't'),
  zdslist: entriesOf(z.looseObject(fields(text, 'xsnr', 'jcbz', 'status'))),
  errorpicurls: addresses,
});
export type PatrolRouteDevice = z.infer<typeof PatrolRouteDevice>;

export const isPatrolRouteHasError = ({ errorinfo, errorpicurls, zdslist }: PatrolRouteDevice) =>
  Boolean(errorinfo || errorpicurls?.length || zdslist?.some(({ status }) => status === StandardStatus.ABNORMAL));

/** An item of the catalogue that DN patrols check. */
export const CheckItem = z.looseObject({ code: figure, name: text });
export type CheckItem = z.infer<typeof CheckItem>;

const ErrorDevice = CheckItem.extend({ errorpicurls: addresses });
export type ErrorDevice = z.infer<typeof ErrorDevice> & { isBroken?: boolean };

// prettier-ignore
const taskFields = {
  ...fields(text, 
    'uuid', 'taskNo', 'zt', 'factoryName', 'address', 'contactname', 'telephone', 'tourTypeName', 'tourProperty', 'tourPropertyName', 'xsfwName',
    'xslxName', 'tourContent', 'bz', 'bzrName', 'weather', 'startTime', 'endTime', 'jlContent', 'xsxjContent', 'fjQrr', 'qrTime',
    'xsrId', 'xsrName', 'xsrTelephone', 'xscyId', 'xscyName', 'qrrId', 'qrrName', 'qrrTelephone',
    'shrId', 'shrName', 'shjlFlag', 'shMemo', 'gdrId', 'gdrName', 'gdjlFlag', 'gdMemo',
  ),
  factoryId: figure, latitude: figure, longitude: figure, temp: figure, tourTime: figure, bzTime: figure,
  reportList: entriesOf(Report),
  xslxlist: entriesOf(PatrolRouteDevice),
  /** How many points of the route have been reached. */
  curXslxIndex: figure,
  /** A point counts as reached only by its tag or code. */
  xslxsfsm: z.unknown().optional(),
  scanlist: entriesOf(z.looseObject(fields(text, 'sblx', 'sbmc', 'sbid', 'type', 'time', 'user'))),
  errorDevList: entriesOf(ErrorDevice),
};

/** A task of any business line. Its findings stand in `reportList`, `xslxlist` or `errorDevList`. */
export const PatrolTaskRecord = z.looseObject(taskFields);
export type PatrolTaskRecord = z.infer<z.ZodObject<typeof taskFields>>;

/** A time may come as a text or in milliseconds. A text that is no time stays as it is. */
export function formatTaskTime(time: unknown, format: string) {
  if (typeof time !== 'string' && typeof time !== 'number') return undefined;
  return readDate(time, format)?.format(format) ?? String(time);
}

export interface PatrolCheckInRecord {
  taskuuid: PatrolTaskRecord['uuid'];
  type: 'NFC' | 'SCAN';
  sbid: PatrolRouteDevice['id'];
  sbmc: PatrolRouteDevice['name'];
  sblx: PatrolRouteDevice['cls'];
}
