/** What the legacy business endpoint answers in the header `ReplyCode`. */
export const REPLY_CODE = {
  OK: '0000',
  TOKEN_INVALID: '7001',
  TOKEN_EXPIRED: '7002',
  LOGIN_INVALID: '7003',
  FRAME_TOKEN_INVALID: '1160',
  NO_RECORD: '5001',
} as const;

/** The service that a call names in the header `ServiceName`; others are called by their own name. */
export const SERVICE_NAME = {
  COMMON: 'MireloEnergy_CommonService',
  BUSINESS: 'MireloEnergy_BusinessService',
} as const;

/** The handlers of the business service. */
export const MODULE = {
  ENERGY: 'Energy_Statistics_Handler',
  RESOURCE: 'Resource_Handler',
  METER_INSTALL: 'Meter_Install_Handler',
  REPAIR: 'Repair_Handler',
  PATROL: 'Patrol_Handler',
  WARNING: 'Warning_Handler',
  FLAW: 'Flaw_Handler',
} as const;

export type ModuleName = (typeof MODULE)[keyof typeof MODULE];

// Younger callers know the same tables by these names.
export { REPLY_CODE as ReplyCodes, MODULE as BusinessModules };
