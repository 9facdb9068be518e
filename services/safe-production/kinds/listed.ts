import { circuitFirst } from './circuitFirst';
import { circuitSecond } from './circuitSecond';
import { electricPowerRepair, flameFirst, flameSecond, operationDemand, sendWorker } from './operations';
import { stationFirst } from './stationFirst';
import { stationSecond } from './stationSecond';

// In the order of the lists' buttons.
// prettier-ignore
export const workKinds = [stationFirst, stationSecond, flameFirst, flameSecond, circuitFirst, circuitSecond, electricPowerRepair, sendWorker] as const;
export const archivedKinds = [...workKinds, operationDemand] as const;
