/*
 * Keeps the diagrams of each organisation with the state of their loading. Every action names its
 * organisation in `meta`, and the reducer merges just the fields that the step concerns into that
 * entry.
 */
import { createAction, createReducer } from '@reduxjs/toolkit';

import type { ReduxModule } from '~/core/store/AppStore';
import { byId } from '~/core/tools/byId';

import type { WiringGraph } from './endpoints';

/**
 * Missing `graphs` mean that no load has succeeded yet, an empty array that there are no diagrams.
 * After a later failure the old `graphs` stand beside `error` until a success clears it.
 */
interface WiringEntry {
  pending?: boolean;
  graphs?: WiringGraph[];
  error?: unknown;
}

/** By the number of the organisation. */
type WiringState = Record<string, WiringEntry | undefined>;

declare module '~/core/store/AppStore' {
  interface RootState {
    wiring: WiringState;
  }
}

const ofOrg = <Payload>(step: string) =>
  createAction(`wiring/load#${step}`, (orgNo: string, payload: Payload) => ({ meta: { orgNo }, payload }));

export const wiringLoad = { pending: ofOrg<boolean>('pending'), success: ofOrg<WiringGraph[]>('success'), error: ofOrg<unknown>('error') };

/**
 * Makes the entry on first use. `void` matters: Immer rejects a reducer that changes the draft and
 * also returns another value.
 */
const change = (state: WiringState, orgNo: string, changes: WiringEntry) => void Object.assign((state[orgNo] ??= {}), changes);

const wiringReducer = createReducer<WiringState>(byId(), builder =>
  builder
    .addCase(wiringLoad.pending, (state, { meta, payload }) => change(state, meta.orgNo, { pending: payload }))
    .addCase(wiringLoad.success, (state, { meta, payload }) => change(state, meta.orgNo, { graphs: payload, error: undefined }))
    .addCase(wiringLoad.error, (state, { meta, payload }) => change(state, meta.orgNo, { error: payload })),
);

export const wiringModule: ReduxModule = { namespace: 'wiring', reducer: wiringReducer, ofUser: true };
