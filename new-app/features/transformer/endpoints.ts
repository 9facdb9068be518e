import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { StrictText } from '~/core/api/replyParts';
import { entity, list } from '~/core/api/takes';
import { getDeviceMeasureHistory } from '~/new-app/features/device-monitor/endpoints';
import { Figure, PD_MANAGEMENT } from '~/new-app/features/pdom/replyFields';

// The service calls a transformer "inverter".

/** In percent; null where there is no transformer. The double slash is part of the path. */
export const getTransformerNormalRate = endpoint({
  name: ['pdom', 'transformer', 'normalRate'],
  via: 'micro',
  path: `${PD_MANAGEMENT}/inverter//getInverterNormalRate`,
  take: entity(Figure),
});

/** Any other status is abnormal. */
export const NORMAL_STATUS = '正常';

const TransformerListItemSchema = z.looseObject({
  /** Also the device's id for its measures and alarms. */
  sbid: z.string(),
  sbmc: StrictText,
  /** The enterprise's name. */
  dwmc: StrictText,
  factoryId: StrictText,
  alarmstatus: StrictText,
  /** The capacity. */
  edrl: z.number().nullish(),
  /** The load rate. */
  fzl: StrictText,
  /** The power factor. */
  pft: StrictText,
  ta: StrictText,
  tb: StrictText,
  tc: StrictText,
});
export type Transformer = z.infer<typeof TransformerListItemSchema>;

const inQuery = (query: object) => ({ query });

export const getTransformerList = endpoint({
  name: ['pdom', 'transformer', 'list'],
  via: 'micro',
  path: `${PD_MANAGEMENT}/inverter/getInverterList`,
  send: inQuery,
  take: list(TransformerListItemSchema),
});

/** Takes the parameters under the service's own names. */
export const getTransformerHistory = endpoint({
  name: ['pdom', 'transformer', 'history'],
  via: 'micro',
  path: 'tqfcommon-microservice-business/common/queryHisMeasureData2',
  send: inQuery,
  take: getDeviceMeasureHistory.take,
});
