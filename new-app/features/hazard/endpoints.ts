import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsNumber, AsText, Label, LenientFigure, listOf, OptionalFigure, OptionalText } from '~/core/api/replyParts';
import { acknowledged, entity, list } from '~/core/api/takes';
import { PD_MANAGEMENT } from '~/new-app/features/pdom/replyFields';

const SUMMARIES = `${PD_MANAGEMENT}/hiddenDanger`;
const HANDLING = 'pdm-microservice-business/pdm/hiddenDanger';

/** The first word of all their query keys. */
export const KEY_ROOT = 'hazzard';

export const getHiddenDangerCount = endpoint({
  name: [KEY_ROOT, 'count'],
  via: 'micro',
  path: `${SUMMARIES}/getHdNum`,
  background: true,
  take: entity(AsNumber),
});

/** One type of hidden danger. */
const HiddenDangerOverviewItem = z.object({
  type: OptionalText,
  typeName: OptionalText,
  description: OptionalText,
  lastTime: OptionalText,
  num: OptionalFigure,
});
export type HiddenDangerOverviewItem = z.infer<typeof HiddenDangerOverviewItem>;

export const getHiddenDangerOverview = endpoint({
  name: [KEY_ROOT, 'overview'],
  via: 'micro',
  path: `${SUMMARIES}/overview`,
  send: (query: { factoryId?: string }) => ({ query }),
  take: list(HiddenDangerOverviewItem),
});

/** One rule that has fired on one device, `num` times within a month. */
const HiddenDangerItem = z.object({
  devId: OptionalText,
  devName: OptionalText,
  ruleId: OptionalText,
  ruleName: OptionalText,
  type: OptionalText,
  description: OptionalText,
  suggestion: OptionalText,
  num: OptionalText,
});

const HiddenDangerRuleGroup = z.object({ factoryId: OptionalText, factoryName: OptionalText, yhList: listOf(HiddenDangerItem) });
export type HiddenDangerRuleGroup = z.infer<typeof HiddenDangerRuleGroup>;

export const getHiddenDangerList = endpoint({
  name: [KEY_ROOT, 'list'],
  via: 'micro',
  path: `${SUMMARIES}/getYhList`,
  send: (type: string) => ({ query: { type } }),
  take: list(HiddenDangerRuleGroup),
});

export const getFactoryListWithHiddenDanger = endpoint({
  name: [KEY_ROOT, 'factories'],
  via: 'micro',
  path: `${SUMMARIES}/getFactoryListForYh`,
  take: list(z.object({ id: AsText, name: OptionalText, buro: OptionalText, subburo: OptionalText })),
});

const byTag = <Value extends z.ZodType>(value: Value) => z.record(z.string(), value).nullish();

/** One firing, with a curve for each of its tags. */
const HiddenDangerEvent = z.object({
  uuid: AsText,
  ruleId: OptionalText,
  occurrenceTime: OptionalText,
  content: OptionalText,
  tags: listOf(z.object({ tag: OptionalText, tagName: OptionalText, unit: OptionalText })),
  xAxisMap: byTag(listOf(Label)),
  dataMap: byTag(listOf(LenientFigure)),
  /** The times at which the rule's condition held. */
  hdPointMap: byTag(listOf(Label)),
  /** A usual day. */
  dailyMap: byTag(z.unknown()),
});
export type HiddenDangerEvent = z.infer<typeof HiddenDangerEvent>;

/** What names one hidden danger. */
export interface HiddenDangerKey {
  factoryId: string;
  type: string;
  ruleName: string;
  devId: string;
  isExpire?: boolean;
}

const aboutOne = ({ isExpire = false, ...params }: HiddenDangerKey) => ({ query: { ...params, isExpire } });

export const getHiddenDangerEvents = endpoint({
  name: [KEY_ROOT, 'events'],
  via: 'micro',
  path: `${HANDLING}/v2/handle/queryYhclEventList`,
  send: aboutOne,
  take: list(HiddenDangerEvent),
});

export const HandleResult = { ignore: '10', suspend: '20', rectify: '30' } as const;
export type HandleResult = (typeof HandleResult)[keyof typeof HandleResult];

export interface Handling extends HiddenDangerKey {
  result: HandleResult;
  notes?: string;
  /** Both only for ignoring. */
  reason?: string;
  ignoreDays?: number;
}

/** Handles all events of one hidden danger. */
export const handleHiddenDanger = endpoint<Handling, undefined>({
  name: [KEY_ROOT, 'handle'],
  via: 'micro',
  path: `${HANDLING}/handle/batchHandleEvent`,
  send: aboutOne,
  writes: true,
  acts: true,
  take: acknowledged(),
});
