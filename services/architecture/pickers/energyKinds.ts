import { skipToken } from '@tanstack/react-query';

import { useLoadedChoice } from '~/core/pick/useListChoice';

import type { Factory } from '../state/endpoints';
import { getEnergyKinds } from './endpoints';

export const BuildEnergyType = { POWER: 'Power', WATER: 'Water', GAS: 'Gas' } as const;

/** The kinds of the screens that don't ask a unit for its own. */
export const ENERGY_LIST = [
  { id: 1, name: '电', unit: 'kWh', type: 'general', energyType: BuildEnergyType.POWER },
  { id: 2, name: '水', unit: 't', type: 'waterGeneral', energyType: BuildEnergyType.WATER },
  { id: 3, name: '气', unit: 'm³', type: 'gasGeneral', energyType: BuildEnergyType.GAS },
] as const;

export const [DEFAULT_ENERGY_TYPE] = ENERGY_LIST;

/** One of the kinds that a unit has: its first, until another is picked. */
export const useEnergyKind = (unit: Factory | undefined) =>
  useLoadedChoice(getEnergyKinds, unit ? { type: 'eneType', dwbm: unit.id } : skipToken);
