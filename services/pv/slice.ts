import { createAction, createReducer } from '@reduxjs/toolkit';

import { createActionSet } from '~/core/store/actionSet';
import type { ReduxModule } from '~/core/store/AppStore';
import { createRequestState, type RequestState } from '~/core/store/requestState';
import { byId } from '~/core/tools/byId';

import type { BaseMeasures, LinkedDevice } from './monitor/endpoints';

/** Its `state` is 0 while it communicates, else 1. */
type Link = Pick<LinkedDevice, 'id' | 'name' | 'buro' | 'subburo'> & { state: number };

/** The first two are by the station's id, the others by the device's. */
interface Links {
  orgDcuLoad: Record<string, RequestState | undefined>;
  orgDcu: Record<string, string[] | undefined>;
  dcu: Record<string, (Link & { meters: string[] }) | undefined>;
  meter: Record<string, (Link & { dcu: string }) | undefined>;
}

interface PVState {
  pvBaseDevMeasureConfig?: BaseMeasures;
  season2resource: Links;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    pv: PVState;
  }
}

export const setBaseMeasures = createAction<BaseMeasures>('PV_BASE_DEV_MEASURE_CONFIG');

export const QUERY_EPOWER_DCUINFO = createActionSet('QUERY_EPOWER_DCUINFO');

type LinksAction = { type: string; epowerid: string; records?: LinkedDevice[] | null; error?: unknown };

/** A meter is listed only under a collector that came before it. */
function storeLinks(links: Links, epowerid: string, records: LinkedDevice[]) {
  const collectors: string[] = [];
  for (const { id, name, buro, subburo, classname, pdev, status } of records) {
    const link = { id, name, buro, subburo, state: Number(status) === 1 ? 0 : 1 };
    if (classname === 'COMMTERM') {
      links.dcu[id] = { ...link, meters: [] };
      collectors.push(id);
    } else if (classname === 'COMMMETER') {
      links.meter[id] = { ...link, dcu: pdev };
      if (collectors.includes(pdev)) links.dcu[pdev]?.meters.push(id);
    }
  }
  links.orgDcu[epowerid] = collectors;
}

const initialState: PVState = { season2resource: { orgDcuLoad: byId(), orgDcu: byId(), dcu: byId(), meter: byId() } };

export const pv = createReducer(initialState, builder =>
  builder
    .addCase(setBaseMeasures, (state, { payload }) => {
      state.pvBaseDevMeasureConfig = payload;
    })
    .addMatcher(
      (action): action is LinksAction => QUERY_EPOWER_DCUINFO.match(action.type),
      ({ season2resource: links }, { type, epowerid, records, error }) => {
        const { PENDING, ERROR } = QUERY_EPOWER_DCUINFO;
        const load = createRequestState({ isRequesting: type === PENDING, error: type === ERROR && (error || true) });
        links.orgDcuLoad[epowerid] = { ...links.orgDcuLoad[epowerid], ...load };
        if (records) storeLinks(links, epowerid, records);
      },
    ),
);

export const pvModule: ReduxModule = { namespace: 'pv', reducer: pv, ofUser: true };
