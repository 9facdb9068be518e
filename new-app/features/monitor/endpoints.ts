import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { formBody } from '~/core/api/formBody';
import { Label, listOf, Shown, StrictText } from '~/core/api/replyParts';
import { restRow } from '~/core/api/restRows';
import { entity, list, page } from '~/core/api/takes';
import { recordsOf, type PageRange } from '~/services/pv/devices/endpoints';

const PV = 'externormal-microservice-business/pv';
const COMMON = 'tqfcommon-microservice-business/common';

const PowerStationStatusItem = z.object({
  id: Label,
  name: Label,
  installedCapacity: Shown,
  pt: Shown,
  curDayEle: Shown,
  totalEle: Shown,
  onlineStatusName: Label,
  pic: Shown,
});
export type PowerStationStatusItem = z.infer<typeof PowerStationStatusItem>;

export const getStationStates = endpoint({
  name: 'monitor/stations',
  via: 'olderMicro',
  path: `${PV}/powerStationStatusList`,
  send: (_: undefined) => ({}),
  take: list(PowerStationStatusItem),
});

const GenerationMeterRecord = z.object({ id: Label, name: Label, status: Label, supwh: Shown, pt: Shown, pft: Shown });
export type GenerationMeterRecord = z.infer<typeof GenerationMeterRecord>;

export const getGenerationMeters = endpoint({
  ...restRow<PageRange & { epowerid?: string }>('/newenergy/queryEpowerEleMeterList'),
  take: recordsOf(GenerationMeterRecord),
});

/** Only the texts "1" and "2" tell of a gateway that has been activated. */
const GatewayOnlineStatus = z
  .unknown()
  .optional()
  .transform(code => (code === '1' ? '在线' : code === '2' ? '离线' : '未激活'));

const GatewayRecord = z.object({ id: z.number(), name: z.string(), lastReadTime: StrictText, onlineStatus: GatewayOnlineStatus });
export type GatewayRecord = z.infer<typeof GatewayRecord>;

export const getGateways = endpoint({
  name: ['monitor', 'gateway'],
  via: 'micro',
  method: 'get',
  path: 'elm-microservice-business/elm/iot/in-device/page',
  send: (devId: string | undefined) => ({ query: { devId, pageNo: 1, pageSize: 1000 } }),
  take: page(GatewayRecord),
});

const asForm = <Fields extends { id: string }>(path: string) => ({
  name: path,
  via: 'olderMicro' as const,
  path,
  send: (fields: Fields) => ({ body: formBody(fields) }),
});

const MeasureTag = z.object({ measuretag: Label, measurename: Label, unit: Label });
export type MeasureTag = z.infer<typeof MeasureTag>;

export const getMeasureTags = endpoint({ ...asForm(`${COMMON}/queryDevMeasureTags`), take: list(MeasureTag) });

export const getMeasureValues = endpoint({
  ...asForm(`${COMMON}/batchQueryMeasure`),
  take: list(z.object({ measuretag: Label, value: Shown })),
});

const MeasureHistoryPoint = z.object({ time: Label, value: Shown });
export type MeasureHistoryPoint = z.infer<typeof MeasureHistoryPoint>;

export const getDayCurve = endpoint({
  ...asForm<{ id: string; measuretag: string; dateStrstart: string; dateStrend: string }>(`${COMMON}/queryHisMeasureData2`),
  take: entity(
    z
      .object({ data: listOf(MeasureHistoryPoint) })
      .nullish()
      .transform(history => history?.data ?? []),
  ),
});

const InverterBasicInfo = z.object({ tyrq: Shown, sccj: Shown, xh: Shown, ccbh: Shown, zjrl: Shown }).catch({});

export const getInverterBasicInfo = endpoint({ ...asForm(`${PV}/getInverterBasicInfo`), take: entity(InverterBasicInfo) });
