import { capitalize } from 'es-toolkit';

/** The substation service: form bodies, and replies without an envelope. */
export const PRE_PATH = '/ptm-microservice-business/ptm';
/** The PV station service, which answers in the envelope. */
export const GF_PRE_PATH = '/pvm-microservice-business';

export const WorkDemandType = {
  GF_STATION_FIRST: '光伏一种',
  STATION_FIRST: '变电一种',
  STATION_SECOND: '变电二种',
} as const;

export const OperationDemandType = {
  BACK_BRAKE: '倒闸',
  SAFETY_PRECAUTION: '安全措施',
  BACK_BRAKE_NEW: '倒闸(变电)',
  BACK_BRAKE_NETWORK: '倒闸(配网)',
  BACK_BRAKE_GF: '倒闸(光伏)',
} as const;

/** The names of a kind that the substation service calls by this word. */
export const ofSubstationService = (word: string) => ({
  path: `${PRE_PATH}/${word}`,
  infix: `Ptm${capitalize(word)}`,
  statusPrefix: `ptm_${word}_`,
});
