/*
 * Declares the dashboard's requests, each with the schema that its reply must pass. Strictness
 * differs on purpose of the data: a missing alarm count rejects the whole reply, while an
 * unreadable power factor or rate only becomes null. The exported types are inferred from the
 * schemas and so change with them.
 */
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, Label, OptionalText } from '~/core/api/replyParts';
import { entity, list } from '~/core/api/takes';

import { Figure, PD_MANAGEMENT } from './replyFields';

/**
 * An enterprise with an empty name gets a placeholder, so it still has a text to be chosen by.
 */
const FactoryStationItem = z.object({
  id: AsText,
  name: Label.transform(name => name || '【未命名】'),
  buro: OptionalText,
  subburo: OptionalText,
});

/** The enterprises that the user may see. */
export const getFactoryStationList = endpoint({
  name: ['pdom', 'factoryStationList'],
  via: 'micro',
  path: 'pdm-microservice-business/pdm/bpbj/common/getFactoryStationList',
  take: list(FactoryStationItem),
});

/** Severe, normal and slight alarms. */
const AlarmOverview = z.object({ yzAlarmCount: z.number(), ptAlarmCount: z.number(), qwAlarmCount: z.number() });
export type AlarmOverview = z.infer<typeof AlarmOverview>;

export const getAlarmOverview = endpoint({
  name: ['alarm', 'list', 'overview'],
  via: 'micro',
  path: `${PD_MANAGEMENT}/alarm/overview`,
  background: true, // a push repeats it
  take: entity(AlarmOverview),
});

/**
 * The catch on pft confines an unreadable factor to its own point; without it one bad value would
 * fail the whole list.
 */
const PowerFactorItem = z.object({
  orgNo: OptionalText,
  customerId: OptionalText,
  meteringPoint: OptionalText,
  month: OptionalText,
  /** As a fraction. */
  pft: Figure.optional().catch(null),
  isFull: z.boolean().nullish(),
});
export type PowerFactorItem = z.infer<typeof PowerFactorItem>;

export const getPowerFactorList = endpoint({
  name: ['pdom', 'powerFactorList'],
  via: 'micro',
  path: `${PD_MANAGEMENT}/pft/getPftInfoList`,
  send: (query: object) => ({ query }),
  take: list(PowerFactorItem),
});

/**
 * The default covers an absent rate and the catch an unreadable one such as 'none'. Both give
 * null, which the dashboard shows as "-" without counting it as a failure.
 */
export const getPowerFactorNormalRate = endpoint({
  name: ['pdom', 'powerFactorNormalRate'],
  via: 'micro',
  path: `${PD_MANAGEMENT}/pft/getNormalRate`,
  take: entity(Figure.default(null).catch(null)),
});
