import { circuitFirst } from './circuitFirst';
import { circuitSecond } from './circuitSecond';
import { electricPowerRepair } from './electricPowerRepair';
import { flameFirst, flameSecond } from './hotWork';
import { operationDemand } from './operationDemand';
import { sendWorker } from './sendWorker';
import { stationFirst } from './stationFirst';
import { stationSecond } from './stationSecond';

// In the order of the lists' buttons.
// prettier-ignore
export const workKinds = [stationFirst, stationSecond, flameFirst, flameSecond, circuitFirst, circuitSecond, electricPowerRepair, sendWorker] as const;
export const archivedKinds = [...workKinds, operationDemand] as const;
