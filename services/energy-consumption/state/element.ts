import { createReducer } from '@reduxjs/toolkit';

import { call } from '~/core/api/call';
import type { RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';

import { getElements, type ElementRecord } from './endpoints';

/** A product, or a unit that uses energy. */
export interface Element {
  id: string;
  name: string;
  className: string;
  unit: string;
  children: string[];
}

export interface ElementState {
  table: Record<string, Element>;
  index: string[];
}

const idsOf = (records: ElementRecord[]) => records.map(record => record.id);

/** Level by level, so that of two records with one id the deeper counts: no element can then lie below itself. */
export function cnvElementTable(roots: ElementRecord[]): ElementState {
  const table: ElementState['table'] = {};
  for (let level = roots; level.length; level = level.flatMap(record => record.children)) {
    for (const { id, name, classname, jldw, children } of level)
      table[id] = { id, name, className: classname, unit: jldw, children: idsOf(children) };
  }
  return { table, index: idsOf(roots) };
}

const LOAD = 'energy-consumption/loadElements';

export const loadElements = createAppAsyncThunk(
  LOAD,
  async ({ buroNo, subBuroNo }: { buroNo?: string; subBuroNo?: string }, { signal }) =>
    cnvElementTable(await call(getElements, { buro: buroNo, subburo: subBuroNo }, { signal })),
  { condition: (args, { getState }) => !AsyncSelectors.isActionPending(getState(), LOAD, args) },
);

export const elementReducer = createReducer<ElementState>({ table: {}, index: [] }, builder =>
  builder.addCase(loadElements.fulfilled, (_, { payload }) => payload),
);

export const ElementSelector = { elementState: (state: RootState) => state.energyConsumption.element };
