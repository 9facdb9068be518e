import type { Dayjs } from 'dayjs';

export type DateType = 'month' | 'year';
export type PanelType = DateType | 'decade';

/** The first year of the ten or hundred years around a date. */
const firstYear = (date: Dayjs, years: number) => Math.floor(date.year() / years) * years;
const fourDigits = (year: number) => String(year).padStart(4, '0');
const formatYears = (years: number) => (date: Dayjs) => {
  const first = firstYear(date, years);
  return `${fourDigits(first)}-${fourDigits(first + years - 1)}`;
};

export const formatDecade = formatYears(10);
export const formatCentury = formatYears(100);

interface Panel {
  /** How far a step leads. */
  years: number;
  title: (target: Dayjs) => string;
  /** Where a tap on the title leads. */
  above?: PanelType;
  dateOf: (target: Dayjs, index: number) => Dayjs;
  label: (date: Dayjs) => string;
  unit: DateType;
  /** What a cell covers beyond its own date. */
  further?: number;
}

const panels: Record<PanelType, Panel> = {
  month: {
    years: 1,
    title: target => target.format('YYYY'),
    above: 'year',
    dateOf: (target, index) => target.month(index),
    label: date => date.format('MM'),
    unit: 'month',
  },
  year: {
    years: 10,
    title: formatDecade,
    above: 'decade',
    dateOf: (target, index) => target.year(firstYear(target, 10) + index - 1),
    label: date => date.format('YYYY'),
    unit: 'year',
  },
  decade: {
    years: 100,
    title: formatCentury,
    dateOf: (target, index) => target.year(firstYear(target, 100) + (index - 1) * 10),
    label: formatDecade,
    unit: 'year',
    further: 9,
  },
};

export function panelOf(type: PanelType): Panel {
  if (!Object.hasOwn(panels, type)) throw new Error(`Unexpected date type ${type}`);
  return panels[type];
}

export interface Limits {
  min?: Dayjs;
  max?: Dayjs;
}

/** Twelve cells; those of years start and end with a neighbour of the years that the title names. */
export const cellsOf = (type: PanelType, target: Dayjs, { min, max }: Limits) => {
  const { dateOf, label, unit, further = 0 } = panelOf(type);
  return Array.from({ length: 12 }, (_, index) => {
    const date = dateOf(target, index);
    return {
      date,
      label: label(date),
      overflow: type !== 'month' && (index === 0 || index === 11),
      disabled: Boolean(min?.isAfter(date.add(further, 'year'), unit) || max?.isBefore(date, unit)),
    };
  });
};

export interface CalendarState {
  targetDate: Dayjs;
  /** The panels hoisted above the base one, the shown one last. */
  dateTypeStack: PanelType[];
}

export type CalendarEvent =
  | { type: 'select-date'; date: Dayjs }
  | { type: 'date-forward'; panel: PanelType; backward: boolean }
  | { type: 'type-hoisting'; to: PanelType };

export function calendarReducer(state: CalendarState, event: CalendarEvent): CalendarState {
  const { targetDate, dateTypeStack } = state;
  switch (event.type) {
    case 'select-date':
      return { targetDate: event.date, dateTypeStack: dateTypeStack.slice(0, -1) };
    case 'date-forward': {
      const { years } = panelOf(event.panel);
      return { ...state, targetDate: targetDate.add(event.backward ? -years : years, 'year') };
    }
    case 'type-hoisting':
      return { ...state, dateTypeStack: [...dateTypeStack, event.to] };
  }
}
