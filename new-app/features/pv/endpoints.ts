/*
 * Describes the requests of the solar dashboards and the replies they accept. Each endpoint pairs
 * a `send`, which turns the arguments into a query, with a `take`, which checks and converts the
 * reply by a zod schema and throws when it does not fit. Those under the `pv` path are built by
 * one helper; the others have paths or parameter names of their own. Loose values are settled
 * here, numbers sent as text or figures that are missing, so that the screens and charts meet only
 * the types declared below.
 */
import { z } from 'zod';

import { endpoint, type Take } from '~/core/api/endpoint';
import { AsNumber, AsText, listOf, OptionalText } from '~/core/api/replyParts';
import { entity, list } from '~/core/api/takes';
import { readFigure } from '~/core/figure/readFigure';
import type { CalendarKind } from '~/core/period/period';
import { nonNullableObject } from '~/core/tools/nonNullableObject';

/** `time` is the period as "2026-03-09", "2026-03" or "2026". Without `id` it is about all stations. */
export interface PeriodQuery {
  id?: string;
  type: CalendarKind;
  time: string;
}

/**
 * Labels pass unchecked, as text or number; the charts shorten only the texts.
 */
const Labels = listOf(z.unknown());
/** What is no figure is a gap in its chart. */
const Values = listOf(z.unknown().transform(value => readFigure(value) ?? null));

/** All arguments travel in the query. Those of a cached reply are its key, so two screens that ask the same share it. */
const pvRow = <Args extends object>(method: string) => {
  const path = `externormal-microservice-business/pv/${method}`;
  const sent = { name: path, via: 'olderMicro' as const, path, send: (args: Args) => ({ query: nonNullableObject(args) }) };
  // A step of its own because TypeScript infers type arguments all or none: with `Args` written
  // out in the same call, `Reply` could no longer be inferred from `take`.
  return { giving: <Reply>(take: Take<Reply>) => endpoint({ ...sent, take }) };
};

/**
 * Only `id` and `name` have to be there. The coordinates stay texts, which the map link reads as
 * figures when it is tapped.
 */
const SimpleEpowerSystem = z.object({
  id: AsText,
  name: AsText,
  subburo: OptionalText,
  address: OptionalText,
  lng: OptionalText,
  lat: OptionalText,
  connecdate: OptionalText,
});
export type SimpleEpowerSystem = z.infer<typeof SimpleEpowerSystem>;

export const getStations = endpoint({
  name: 'pv/station/list',
  via: 'olderMicro',
  path: 'tqfcommon-microservice-business/epower/getSimpleEpowerSystems',
  // Without arguments there is one list, the same for whoever asks.
  send: (_: undefined) => ({}),
  take: list(SimpleEpowerSystem),
});

/**
 * Strict on purpose of the schema: a capacity of "5" as text is not converted but makes the whole
 * reply fail.
 */
const PowerStationOverview = z.object({ powerStationCount: z.number(), inverterCount: z.number(), capacity: z.number() });

export const getPowerStationProfile = pvRow<{ id?: string }>('powerStationOverView').giving(entity(PowerStationOverview));

/**
 * Kept as texts so that they are shown as the service wrote them; a number 3.5 becomes "3.5". An
 * empty `powerGeneration` turns into null, so that its readers have only an absent value to
 * handle.
 */
const PowerGenerationSummary = z.object({
  ratedPower: AsText.nullish(),
  utilizationHour: AsText.nullish(),
  powerGeneration: AsText.transform(text => text || null).nullish(),
  powerConversionEfficiency: AsText.nullish(),
  powerCompletionRate: AsText.nullish(),
});

export const getPowerProfile = pvRow<PeriodQuery>('powerStationPowerGenerationSumData').giving(entity(PowerGenerationSummary));
/**
 * Has the reply shape of `getPowerProfile` but another service method; the station's page asks it
 * with the station's id.
 */
export const getStationPowerProfile = pvRow<PeriodQuery>('powerStationPowerGenerationDataById').giving(entity(PowerGenerationSummary));

/**
 * Takes a number, a number as text, null, or a field that is missing.
 */
const Count = AsNumber.nullish();

// "Inveter" is the service's spelling.
const PowerStationOnlineStatus = z.object({
  totalCount: Count,
  partOffLineCount: Count,
  allOffLineCount: Count,
  offLineInveterCount: Count,
  onLineInveterCount: Count,
});

export const getOnlineProfile = pvRow<{ id?: string }>('powerStationOnlineStatus').giving(entity(PowerStationOnlineStatus));

/**
 * The one shape that both rankings are brought to, so that their rows can be drawn alike.
 */
export interface RankItem {
  id: string;
  name: string;
  /**
   * May be absent: a station without a figure keeps its place in the ranking.
   */
  value?: string | null;
}

const Ranked = z.object({ id: AsText, name: AsText });

/**
 * Renames the ranking's own field and leaves the rest: a row with `utilizationHour` "9" comes out
 * with `value` "9" beside its `id` and `name`.
 */
export const getUtilizationSortList = pvRow<PeriodQuery>('powerStationUtilizationHourList').giving<RankItem[]>(
  list(Ranked.extend({ utilizationHour: AsText.nullish() }).transform(({ utilizationHour: value, ...station }) => ({ ...station, value }))),
);

export const getEfficiencySortList = pvRow<PeriodQuery>('powerStationPowerConversionEfficiencyList').giving<RankItem[]>(
  list(
    Ranked.extend({ powerConversionEfficiency: AsText.nullish() }).transform(({ powerConversionEfficiency: value, ...station }) => ({
      ...station,
      value,
    })),
  ),
);

/**
 * Values belong to labels by position. That is why an unreadable one becomes null instead of being
 * dropped, which would shift those after it.
 */
const CategorySeries = z.object({ cats: Labels, vals: Values });
export type CategorySeries = z.infer<typeof CategorySeries>;

export const getPowerData = pvRow<PeriodQuery>('powerStationPowerGenerationData').giving(entity(CategorySeries));
/**
 * Covers a single day, so there is no `type` to give.
 */
export const getStationLoadOfDay = pvRow<Omit<PeriodQuery, 'type'>>('powerStationLoadDayData').giving(entity(CategorySeries));

const PowerPlanSeries = CategorySeries.extend({ plans: Values, completionRates: Values });
export type PowerPlanSeries = z.infer<typeof PowerPlanSeries>;

export const getPowerPlanData = pvRow<PeriodQuery>('powerStationPowerPlanData').giving(entity(PowerPlanSeries));

const ENERGY = 'dnp-energy-microservice-business';
/**
 * The energy service's codes for the kinds of period; the `pv` methods get the kind by its name.
 */
const periodCodes = { day: '3', month: '2', year: '1' };

export const getConsumptionRatio = endpoint({
  name: 'pv/consumption',
  via: 'olderMicro',
  path: `${ENERGY}/app/overview/consumption/ratio/get`,
  // This service has its own parameter names. A day query for "2026-03-09" goes out with
  // `date_time=2026-03-09` and `type=3`. The list endpoint below reuses this function, so a change
  // here affects both.
  send: ({ id, type, time }: PeriodQuery) => ({ query: nonNullableObject({ date_time: time, type: periodCodes[type], orgno: id }) }),
  // The cache takes no absent reply.
  take: entity(Count.transform(ratio => ratio ?? null)),
});

const ConsumptionRatioSeries = z.object({ xaxis: Labels, yaxis: Values });
export type ConsumptionRatioSeries = z.infer<typeof ConsumptionRatioSeries>;

export const getConsumptionList = endpoint({
  name: 'pv/consumption/list',
  via: 'olderMicro',
  path: `${ENERGY}/bigscreen/overview/total/consumption/ratio/get`,
  send: getConsumptionRatio.send,
  take: entity(ConsumptionRatioSeries),
});

/**
 * The default fills in only a missing level. So "2" becomes 2, a level left out becomes 0, and
 * null stays null.
 */
const LevelCount = AsNumber.nullable().default(0);
const AlarmLevelCounts = z.object({ 严重: LevelCount, 普通: LevelCount, 轻微: LevelCount });
export type AlarmLevelCounts = z.infer<typeof AlarmLevelCounts>;

export const getAlarmProfile = endpoint<{ orgNo?: string }, AlarmLevelCounts>({
  name: 'pv/alarm/profile',
  via: 'olderMicro',
  method: 'get',
  path: `${ENERGY}/dnp/home/stat/alarm-level`,
  send: args => ({ query: nonNullableObject(args) }),
  take: entity(AlarmLevelCounts),
});
