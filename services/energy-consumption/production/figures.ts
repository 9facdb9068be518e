import { escapeForPath } from '~/core/form/values';

import type { ProductionChange, ProductionRecord } from '../state/endpoints';

const FIELDS = ['sjcl', 'sjcz'] as const;
export type FigureName = (typeof FIELDS)[number];

/** What the form holds, each figure for itself: so one that was kept finds its record again, whichever have come or gone. */
export type Figures = Readonly<Record<string, ProductionRecord[FigureName]>>;

export const pathOf = (uuid: string, field: FigureName) => `${field}-${escapeForPath(uuid)}`;

export const figuresOf = (records: readonly ProductionChange[]): Figures =>
  Object.fromEntries(records.flatMap(record => FIELDS.map(field => [pathOf(record.uuid, field), record[field]])));

/**
 * A change carries both values of its record. The text "12" in place of the number 12 is none. A figure that is `undone` counts as one:
 * the service may yet store what an earlier save had in its place.
 */
export const changesOf = (records: readonly ProductionRecord[], figures: Figures, undone?: ReadonlySet<string>): ProductionChange[] =>
  records.flatMap(record => {
    const now = (field: FigureName) => {
      const path = pathOf(record.uuid, field);
      return path in figures ? figures[path] : record[field];
    };
    const differs = FIELDS.some(
      field => undone?.has(pathOf(record.uuid, field)) || String(now(field) ?? '') !== String(record[field] ?? ''),
    );
    return differs ? [{ uuid: record.uuid, sjcl: now('sjcl'), sjcz: now('sjcz') }] : [];
  });
