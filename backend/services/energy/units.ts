/*
 * Tells a client which energy units it can choose from and which kinds of energy they use.
 * Factories and complexes are looked up under the caller's organisation, the kinds of one complex
 * through the unit that is asked for. The field names differ from service to service, so every
 * handler maps the same world data to its own shape.
 */
import type { Call } from '../../answer';
import { energyKinds, POWER, type EnergyKind } from '../../world/energyKinds';
import { unitsUnder } from '../../world/energyUnits';
import { askedUnit } from './asked';
import { enBuild, enFactory, facEnergy, spaceEnergy } from './families';

const classNames = { Power: 'ele', Water: 'water', Gas: 'gas' };

const factories = ({ user }: Call) => ({
  facs: unitsUnder(user.orgNo, 'EnterpriseUnit').map(factory => ({
    id: factory.id,
    name: factory.name,
    wghlxs: factory.kinds.map(({ id, name, type, unit }) => ({ id, name, classname: classNames[type], unit })),
  })),
});

const complexes = ({ user }: Call) => ({
  entities: unitsUnder(user.orgNo, 'SpaceFactory').map(({ id, name, className, orgNo }) => ({
    id,
    name,
    classname: className,
    subburo: orgNo,
  })),
});

/**
 * Power goes out under the fixed code `power`; the other kinds keep their id as code.
 */
const kindsOfComplex = (call: Call) => ({
  result: askedUnit(call, 'dwbm').kinds.map(({ id, name, type, alias, unit }) => ({
    name,
    type,
    code: id === POWER.id ? 'power' : id,
    alias,
    unit,
  })),
});

/**
 * The type is bound when the routes are set up, so these answers don't depend on the call.
 */
const kindsOfType = (type: EnergyKind['type']) => () => ({
  result: energyKinds.filter(kind => kind.type === type).map(({ id, name, unit }) => ({ code: id, name, dataUnit: unit })),
});

export default () => {
  facEnergy({ getfacs: factories });
  spaceEnergy({ getEnergySpaces: complexes });
  enBuild('queryHomeData', { eneType: kindsOfComplex });
  enFactory('queryEnergyData', { queryWaterType: kindsOfType('Water'), queryGasType: kindsOfType('Gas') });
};
