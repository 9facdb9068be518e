// The action types and loaders of the shared slices, for legacy features that want several of them.
export { LogoutActionType as LOGIN_CHANGE } from '~/core/login/auth';
export { DEV_MEASURE, DEV_MEASURE_CONFIG, DEV_MONITOR, MEASURE_HISTORY, ORG_MEASURE, PV_MEASURE } from './measure';
export { CODE_INVALID, codeInvalid, LOAD_CODE, LOAD_EVENT_TYPE_LIST, loadCode, loadEventTypeList } from './resource/codeTypes';
export { DEV_TREE, loadDevTreeNodesByDev, loadDevTreeNodesByParent, loadRootDevTreeNodes } from './resource/deviceTree';
export { loadOrgDcu, ORG_DCU, QUERY_METER_BY_IDENTIFIER, queryMeterByIdentifier } from './resource/meters';
export { LOAD_ORGANIZATION_LAYER, LOAD_ORGANIZATION_PATH, loadOrganizationLayer, loadOrganizationPath } from './resource/organizations';
export { BAY_INFO, FACTORY_INFO, loadBayList, loadFactoryInfo, loadFactoryList } from './resource/stations';
