import type { EnergyStateRange } from './periodDates';

// Energies are in kWh, money in 元, loads in kW and times in milliseconds. A figure that the server did not give is `NaN`.

export interface TariffSegment {
  name: string;
  electricity: number;
  bill: number;
}

export interface PeriodFigures {
  electricity: number;
  bill: number;
  /** The energy charge, the basic charge and the power-factor adjustment. A single day has only the first. */
  b0: number;
  b1: number;
  b2: number;
  /** 尖峰, 高峰, 平谷, 低谷. */
  segments: TariffSegment[];
}

export interface EnergyPeriodRecord extends PeriodFigures {
  dateRange: string[];
}

type Sent = number | string | null;

export type LoadPoint = [time: number, value: Sent];

export interface DailyLoad {
  date: number;
  min?: Sent;
  max?: Sent;
  avg?: Sent;
  minTime?: Sent;
  maxTime?: Sent;
}

export interface LoadStatisticsGroup {
  /** Into `data`, without the end. */
  range: [first: number, end: number];
  name: string;
}

export interface LoadCurveGroup extends LoadStatisticsGroup {
  /** Lays the day's points on today's clock. */
  todayOffset: number;
}

export interface LoadCurve {
  data: LoadPoint[];
  group: LoadCurveGroup[];
}

export interface LoadStatistics {
  data: DailyLoad[];
  group: LoadStatisticsGroup[];
}

export interface LatestLoad {
  value: Sent;
  time: number;
}

export interface OrgEnergyState extends Partial<Record<EnergyStateRange, EnergyPeriodRecord>> {
  /** The overview is being loaded. */
  pending?: boolean;
  /** Why some of its figures are those from before, where no notice has told. */
  error?: unknown;
  electricLoad?: LoadCurve;
  electricLoadStatistics?: LoadStatistics;
  latestLoad?: LatestLoad;
}

/** By organisation, for those whose bills don't begin on the 1st. */
export type SettleDays = Record<string, number | undefined>;
