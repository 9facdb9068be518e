export interface EnergyKind {
  /** The services send it as `id`, `energytype`, `eletype`, `eneType` or `subType`. */
  readonly id: string;
  readonly name: string;
  readonly type: 'Power' | 'Water' | 'Gas';
  /** The short word that labels are made with. */
  readonly alias: string;
  readonly unit: string;
  /** In 元 a unit, at any hour. Electricity goes by the tariff. */
  readonly price?: number;
}

export const POWER: EnergyKind = { id: '1', name: '电', type: 'Power', alias: '电', unit: 'kWh' };
export const WATER: EnergyKind = { id: '2', name: '自来水', type: 'Water', alias: '水', unit: 't', price: 4.11 };
export const GAS: EnergyKind = { id: '3', name: '天然气', type: 'Gas', alias: '气', unit: 'm³', price: 3.68 };
export const RECLAIMED_WATER: EnergyKind = { id: '4', name: '中水', type: 'Water', alias: '水', unit: 't', price: 1.6 };
export const STEAM: EnergyKind = { id: '5', name: '蒸汽', type: 'Gas', alias: '汽', unit: 't', price: 235 };

export const energyKinds = [POWER, WATER, GAS, RECLAIMED_WATER, STEAM];
