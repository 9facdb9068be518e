import { createReducer, type UnknownAction } from '@reduxjs/toolkit';

import { LogoutActionType } from '~/core/login/auth';

import { CODE_INVALID, codeState, keepCodes, keepEventTypes, LOAD_CODE, LOAD_EVENT_TYPE_LIST, markCodesInvalid } from './codeTypes';
import { DEV_TREE, deviceTreeState, keepTreeNodes } from './deviceTree';
import { keepMeterQuery, keepOrgMeters, meterState, ORG_DCU, QUERY_METER_BY_IDENTIFIER } from './meters';
import {
  keepOrganizationLayer,
  keepOrganizationPath,
  LOAD_ORGANIZATION_LAYER,
  LOAD_ORGANIZATION_PATH,
  organizationState,
} from './organizations';
import { BAY_INFO, FACTORY_INFO, keepStations, stationState } from './stations';

const initialState = { ...stationState, ...deviceTreeState, ...meterState, ...organizationState, ...codeState };

export type ResourceState = typeof initialState;

declare module '~/core/store/AppStore' {
  interface RootState {
    resource: ResourceState;
  }
}

const keepers = {
  [FACTORY_INFO]: keepStations('factoryStation', 'FactoryStation'),
  [BAY_INFO]: keepStations('bay', 'Bay'),
  [DEV_TREE]: keepTreeNodes,
  [ORG_DCU]: keepOrgMeters,
  [QUERY_METER_BY_IDENTIFIER]: keepMeterQuery,
  [LOAD_ORGANIZATION_LAYER]: keepOrganizationLayer,
  [LOAD_ORGANIZATION_PATH]: keepOrganizationPath,
  [LOAD_EVENT_TYPE_LIST]: keepEventTypes,
  [CODE_INVALID]: markCodesInvalid,
  [LOAD_CODE]: keepCodes,
};

/** What the provider's archive told of stations, devices, meters, organisations and codes; kept over restarts. */
export const resource = createReducer(initialState, builder => {
  for (const [type, keep] of Object.entries(keepers)) {
    builder.addCase(type, keep as (state: ResourceState, action: UnknownAction) => void);
  }
  builder.addCase(LogoutActionType, state => {
    state.devTree = initialState.devTree;
  });
});
