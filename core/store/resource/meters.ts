/*
 * Loads the concentrators and meters of an organisation, and looks up a meter by its identifier.
 * One flat reply holds both kinds of record; `keepOrgMeters` sorts them by class name, links them
 * both ways and stores the organisation's concentrators as a list of ids. The lookup has a single
 * place in the slice, so its identifier decides which answer counts. Both `keep` functions change
 * the given state.
 */
import { byId } from '~/core/tools/byId';

import { mergeRequestState, type RequestAction, type RequestState } from '../requestState';
import { loadPart, recordsIn, type Id } from './archive';

export interface Meter {
  id: Id;
  name?: string;
  buro?: string;
  subburo?: string;
  /** The id of its concentrator. */
  dcu?: Id;
}

/** A concentrator, which reads the meters of a place. */
export interface Dcu extends Omit<Meter, 'dcu'> {
  meters: Id[];
}

interface SourceRecord extends Omit<Meter, 'dcu'> {
  classname?: string;
  pdev?: Id;
}

export const meterState = {
  dcu: byId<Dcu>(),
  meter: byId<Meter>(),
  orgDcu: byId<Id[]>(),
  orgDcuLoad: byId<RequestState>(),
  queryMeterIdentifier: {} as RequestState & { identifier?: string; dev?: unknown },
};

export const ORG_DCU = 'ORG_DCU';
export const QUERY_METER_BY_IDENTIFIER = 'QUERY_METER_BY_IDENTIFIER';

export const loadOrgDcu = (subburoNo: string) =>
  loadPart({ type: ORG_DCU, orgNo: subburoNo }, 'getMeasureSource', { subburoNo }, `orgDcuLoad.${subburoNo}`);

export const queryMeterByIdentifier = (identifier: string) =>
  loadPart({ type: QUERY_METER_BY_IDENTIFIER, identifier }, 'queryMeterByIdentifier', { identifier }).ignore(({ getState }) => {
    // Only a running lookup of the same identifier holds this one back; a different identifier
    // goes out at once.
    const { queryMeterIdentifier: last } = (getState() as { resource: typeof meterState }).resource;
    return last.isRequesting && last.identifier === identifier;
  });

export function keepOrgMeters(state: typeof meterState, action: RequestAction & { orgNo: string }) {
  const { orgNo, records } = action;
  state.orgDcuLoad[orgNo] = mergeRequestState(action)(state.orgDcuLoad[orgNo]);
  if (!records) return;

  // Keys are strings so that an id of 7 and a `pdev` of `'7'` still meet.
  const dcus = new Map<string, Dcu>();
  for (const { id, name, buro, subburo, classname, pdev } of recordsIn<SourceRecord>(records)) {
    if (classname === 'COMMTERM') {
      dcus.set(String(id), { id, name, buro, subburo, meters: [] });
    } else if (classname === 'COMMMETER') {
      state.meter[id] = { id, name, buro, subburo, dcu: pdev };
      // Relies on a concentrator's record coming before those of its meters. A meter whose
      // concentrator has not been met is kept in `state.meter` but joins no list.
      dcus.get(String(pdev))?.meters.push(id);
    }
  }
  for (const dcu of dcus.values()) state.dcu[dcu.id] = dcu;
  state.orgDcu[orgNo] = [...dcus.values()].map(({ id }) => id);
}

/** A late answer for an earlier identifier changes nothing. */
export function keepMeterQuery(state: typeof meterState, action: RequestAction & { identifier: string }) {
  const { identifier, isRequesting, records: dev } = action;
  // A start passes and sets the identifier that answers are compared with. After starts for A and
  // then B, an answer for A stops here.
  if (!isRequesting && identifier !== state.queryMeterIdentifier.identifier) return;
  // An action without records sets `dev` to undefined, so a new lookup clears the previous result.
  state.queryMeterIdentifier = { ...mergeRequestState(action)(state.queryMeterIdentifier), dev, identifier };
}
