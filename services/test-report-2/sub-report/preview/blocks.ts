import type { GridRow } from '~/services/test-report/grid/cells';

import type { GroupScheme, SectionScheme } from '../../records';
import { findDisplayField } from '../scheme';

/** What a cell shows of the form: a display text, between two fixed ones. */
export interface Reading {
  /** Absent where the scheme has no such record. */
  field?: string;
  segment?: number;
  before?: string;
  after?: string;
}

/** The test data of a type of equipment are a list of these. */
export type Block =
  | { section: string }
  | { group: string }
  /** Labels with their readings, side by side. */
  | { facts: Record<string, { value: Reading }> }
  | { table: readonly GridRow<Reading>[] };

/** Gives the cell of the record that a label names in this group. */
export const lookUpIn =
  (group: GroupScheme | undefined, segment?: number) =>
  (label: string, around?: Pick<Reading, 'before' | 'after'>): { value: Reading } => ({
    value: { field: findDisplayField(label, group?.models ?? []), segment, ...around },
  });

export type LookUp = ReturnType<typeof lookUpIn>;

export const groupOf = ({ children }: SectionScheme, code: string) => children.find(({ id }) => id === code);
