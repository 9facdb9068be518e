// Current values from the SOAP service. A load that is running is not started again, and a failure shows in the notice centre.
import { call } from '~/core/api/call';
import { BusinessRequest } from '~/core/api/legacy/BusinessRequest';
import { MODULE } from '~/core/api/legacy/codes';
import { MeasureRequest } from '~/core/api/legacy/MeasureRequest';
import { MultiRequest } from '~/core/api/legacy/MultiRequest';
import type { AppDispatch, RootState } from '~/core/store/AppStore';
import { DEV_MEASURE, DEV_MEASURE_CONFIG, DEV_MONITOR, MEASURE_HISTORY, ORG_MEASURE, PV_MEASURE } from '~/core/store/measure';
import type { ById, Id } from '~/core/store/resource/archive';

import { getMeasureConfig } from './endpoints';
import { selectPolledTags } from './selectors';

// prettier-ignore
export const defaultMeasureTags = [
  'GEN_Ua', 'GEN_Ub', 'GEN_Uc', 'GEN_Ia', 'GEN_Ib', 'GEN_Ic',
  'GEN_St', 'GEN_Sa', 'GEN_Sb', 'GEN_Sc', 'GEN_Pt', 'GEN_Pa', 'GEN_Pb', 'GEN_Pc',
  'GEN_Qt', 'GEN_Qa', 'GEN_Qb', 'GEN_Qc', 'GEN_PFt', 'GEN_PFa', 'GEN_PFb', 'GEN_PFc',
  'GEN_SupWh', 'GEN_SupVArh', 'GEN_DmdWh', 'GEN_DmdVArh',
  'R1_T', 'R2_T', 'R3_T', 'GEN_T', 'GEN_HR', 'GEN_STATE', 'R6_T', 'R1_HR',
];

/** A pair that the reply lacks loses its reading. */
export const devMeasure = (devices: Id | Id[], tags: string | string[] = defaultMeasureTags) =>
  MeasureRequest.setup(devices, tags).result(record => ({ type: DEV_MEASURE, record }));

const announced = (request: MeasureRequest, base: { type: string; [key: string]: Id }, loadPath: string) =>
  MultiRequest.merge(request).ignore(`measure.${loadPath}.isRequesting`).general(base);

export const devMonitor = (devId: Id) => (dispatch: AppDispatch, getState: () => RootState) => {
  const tags = selectPolledTags(getState(), devId, defaultMeasureTags);
  return dispatch(announced(devMeasure(devId, tags), { type: DEV_MONITOR, devId }, `monitorLoad.${devId}`));
};

/** Whether or not the configuration comes, the values are loaded after it. */
export const loadDevMeasureConfig = (devId: Id) => async (dispatch: AppDispatch) => {
  const outcome = await call(getMeasureConfig, { devId }).then(
    records => ({ records }),
    (error: unknown) => ({ error }),
  );
  dispatch({ type: DEV_MEASURE_CONFIG, devId, ...outcome });
  return dispatch(devMonitor(devId));
};

/** Today's values by the minute of the day. */
export const loadMeasureHistory = (devId: Id, measureTag: string) =>
  BusinessRequest.setupJson(MODULE.RESOURCE, 'getMeasureHistory', { devId, measureTag })
    .ignore(`measure.historyLoad.${devId}_${measureTag}.isRequesting`)
    .general({ type: MEASURE_HISTORY, devId, measureTag });

interface Concentrators {
  orgDcu: ById<Id[] | undefined>;
  dcu: ById<{ meters?: Id[] } | undefined>;
}

/** The links of an owner's concentrators, and of the meters behind them. */
function linksOf(known: Concentrators | undefined, owner: Id) {
  const concentrators = known?.orgDcu[owner] ?? [];
  return devMeasure([...concentrators, ...concentrators.flatMap(id => known?.dcu[id]?.meters ?? [])], 'GEN_STATE');
}

const orgMeasure = (orgNo: Id, { resource }: RootState) =>
  announced(linksOf(resource, orgNo), { type: ORG_MEASURE, orgNo }, `orgMeasureLoad.${orgNo}`);

export const loadOrgMeasure = (orgNo: Id) => (dispatch: AppDispatch, getState: () => RootState) => dispatch(orgMeasure(orgNo, getState()));

/** The same without a notice of its failure, since nobody has asked. */
export const pollOrgMeasure = (orgNo: Id) => (dispatch: AppDispatch, getState: () => RootState) =>
  dispatch(orgMeasure(orgNo, getState()).dontNote());

/** The concentrators of PV stations lie in that feature's slice. */
export const loadPVMeasure =
  (epowerid: Id) => (dispatch: AppDispatch, getState: () => { measure: unknown; pv?: { season2resource: Concentrators } }) =>
    dispatch(announced(linksOf(getState().pv?.season2resource, epowerid), { type: PV_MEASURE, epowerid }, `orgMeasureLoad.${epowerid}`));
