/*
 * Answers the calls for choosing a place: trees of items or departments, flat lists of
 * departments, buildings and floors, and the diagrams of a customer. The replies offer ids and
 * names, for the caller to pick from.
 */
import { refuse, type Call } from '../../answer';
import { diagramsOf } from '../../world/diagrams';
import { unitsUnder, type EnergyUnit, type Thing } from '../../world/energyUnits';
import { askedThing, askedUnit } from './asked';
import { enBuild, spaceEnergy } from './families';

const complexesOf = ({ user }: Call) => unitsUnder(user.orgNo, 'SpaceFactory');

/**
 * Goes by `orgNo`, where `askedUnit` goes by id. Searching among the user's own complexes is also
 * what keeps out those of others.
 */
const askedCustomer = (call: Call, name: string) =>
  complexesOf(call).find(unit => unit.orgNo === call.text(name)) ?? refuse('用能单位不存在或无权查看');

/**
 * The branches are passed in so that the top node can show items or departments in place of its
 * own parts; further down each node shows its `parts`.
 */
const nodeOf = ({ id, name, className }: Thing, parts: readonly Thing[]): object => ({
  id,
  name,
  classname: className,
  childrensize: parts.length,
  children: parts.map(part => nodeOf(part, part.parts)),
});

const treeOf = (call: Call, branchesOf: (unit: EnergyUnit) => readonly Thing[]) =>
  complexesOf(call).map(unit => ({ ...nodeOf(unit, branchesOf(unit)), subburo: unit.orgNo }));

const listed = (things: readonly Thing[]) => ({ entities: things.map(({ id, name }) => ({ id, name })) });

export default () => {
  spaceEnergy({
    loadSpaceItemTreeData: call => ({ spaceitemtreedata: treeOf(call, unit => unit.items) }),
    loadSpaceDeptTreeData: call => ({ spacedepttreedata: treeOf(call, unit => unit.departments) }),
    getEnergyDeptBySubburo: call => listed(askedCustomer(call, 'subburo').departments),
    getEnergyBuildingsBySscq: call => listed(askedUnit(call, 'sbid').parts),
    getEnergyFloorsByBuilding: call => listed(askedThing(call, 'sbid').parts),
  });
  enBuild('graphInfo', call => ({ result: diagramsOf(askedCustomer(call, 'dwbm').orgNo).map(({ id, name }) => ({ id, name })) }));
};
