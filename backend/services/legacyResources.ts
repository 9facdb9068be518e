/*
 * Answers the legacy calls that look up equipment, organisations and code lists. `resource` shapes
 * the fields that all equipment shares, and `factory` and `bay` build on it. The handlers stand in
 * two tables, which the default export walks to register them: those in `business` as methods of
 * the resource handler, those in `named` as services of their own. Equipment is looked up for the
 * organisation that the call names, or else for the user's own.
 */
import { pick } from 'es-toolkit';

import { refuse, type Call, type Handler } from '../answer';
import { BUSINESS, legacy } from '../legacy';
import { sortNames } from '../world/alarms';
import { codesOf } from '../world/codes';
import { equipmentOf, wayTo, type Equipment } from '../world/equipment';
import { findByCode } from '../world/meterArchive';
import { chainTo, childDepts, childOrgs, depts, findUserById, orgs, orgsUnder, usersOfDept } from '../world/organisations';
import { contactOf, placeOf } from '../world/places';

/** The organisation that a call names, or else the user's own. */
const orgOf = ({ args, user }: Call, name = 'subburoNo') => String(args[name] || user.orgNo);

/**
 * The class goes out under both `className` and `classname`. `subburo` is the item's own
 * organisation and `buro` the one above that.
 */
const resource = (item: Equipment) => ({
  ...pick(item, ['id', 'name', 'className', 'capacity', 'root', 'identifier']),
  classname: item.className,
  buro: orgs.get(item.orgNo)?.parentNo,
  subburo: item.orgNo,
  pdev: item.parentId,
});

function factory(item: Equipment) {
  const contact = contactOf(item.orgNo);
  return {
    ...resource(item),
    address: placeOf(item.orgNo).address,
    contactname: contact?.userName,
    contactphone: contact?.mobile,
    telephone: contact?.mobile,
  };
}

/**
 * `pathId` covers the way to the parent and leaves out the bay itself: the ids 5 and 8 give `5\8`.
 * The filter in `named` splits at the same backslash, so the two must change together.
 */
const bay = (item: Equipment) => ({
  ...resource(item),
  pathId: wayTo(item.parentId ?? 0)
    .map(({ id }) => id)
    .join('\\'),
});

/** What stands right under an organisation ("O") or a department ("D"). */
function organisationsUnder(id: string) {
  return [
    ...childOrgs(id).map(org => ({ nodeId: org.orgNo, nodeType: 'O', nodeName: org.orgName })),
    ...childDepts(id).map(dept => ({ nodeId: dept.deptNo, nodeType: 'D', nodeName: dept.deptName })),
    ...usersOfDept(id).map(user => ({ nodeId: user.userId, nodeType: 'U', nodeName: user.userName })),
  ];
}

/** Level by level from the root to the target, each with its neighbours. */
function organisationPath({ text }: Call) {
  const target = text('targetNodeId');
  // A user is no part of a chain, so for a user the chain is that of the department; any other
  // target is looked up directly.
  const above = chainTo(findUserById(target)?.deptNo ?? target).map(entry => ('deptNo' in entry ? entry.deptNo : entry.orgNo));
  // Cuts off what stands above the root and adds a user at the end. With root A and a user U in
  // department D of organisation B, the chain A, B, D becomes the path A, B, D, U.
  const path = [...above.slice(above.indexOf(text('rootNodeId'))), ...(above.includes(target) ? [] : [target])];
  const root = path[0] ?? refuse('组织不存在', '5001');
  const name = orgs.get(root)?.orgName ?? depts.get(root)?.deptName;
  // The root is level 0. Each further level lists everything under one node of the path and marks
  // as `trunk` the node through which the path goes on: for A, B, D, U, level 1 holds what is
  // under A, with B marked. The last node is not opened.
  return [
    { nodeId: root, nodeType: orgs.has(root) ? 'O' : 'D', nodeName: name, lvl: 0, trunk: true },
    ...path
      .slice(0, -1)
      .flatMap((id, level) => organisationsUnder(id).map(node => ({ ...node, lvl: level + 1, trunk: node.nodeId === path[level + 1] }))),
  ];
}

/**
 * Gives one list for each type asked for, and an empty object when `param` is missing. `dispSn`
 * counts from 1 within its type, and `indexKey` joins type and value so that keys differ between
 * types.
 */
const codeLists = ({ args }: Call) =>
  Object.fromEntries(
    ((args.param as string[] | undefined) ?? []).map(type => [
      type,
      codesOf(type).map((code, index) => ({ ...code, dispSn: index + 1, indexKey: `${type}_${code.value}` })),
    ]),
  );

const business: Record<string, Handler> = {
  getFactoryInfo: call => {
    const factories = equipmentOf(orgOf(call), 'FactoryStation').map(factory);
    const { factoryId } = call.args;
    // Without a `factoryId` the first factory is taken; when none fits, the reply is null.
    return factories.find(({ id }) => !factoryId || id === Number(factoryId)) ?? null;
  },
  getFactoryList: call => equipmentOf(orgOf(call), 'FactoryStation').map(factory),
  getBayList: call => equipmentOf(orgOf(call), 'Bay').map(bay),
  getMeasureSource: call => [...equipmentOf(orgOf(call), 'COMMTERM'), ...equipmentOf(orgOf(call), 'COMMMETER')].map(resource),
  getDcuCount: call =>
    Object.fromEntries(orgsUnder(orgOf(call, 'rootOrgNo')).map(({ orgNo }) => [orgNo, equipmentOf(orgNo, 'COMMTERM').length])),
  // Wrapping and flattening lets one item, a list or no result at all pass through the same `map`.
  queryMeterByIdentifier: ({ text }) => [findByCode(text('identifier')) ?? []].flat().map(resource),
  organization_single_layer: ({ text }) => organisationsUnder(text('nodeId')),
  getOrganizationPath: organisationPath,
  getEventTypeList: () => Object.values(sortNames).map(eventtype => ({ eventtype })),
  getCodeList: codeLists,
};

/** Called by their own names, with form fields. */
const named: Record<string, Handler> = {
  bay: call => {
    // Form fields come as text, which is why `id` goes through `Number` and `root` is compared
    // with 'true' below. `from` is matched against whole ids of the path, so 11 does not find a
    // bay under 110.
    const { id, from, root } = call.args;
    return equipmentOf(orgOf(call, 'orgNo'), 'Bay')
      .map(bay)
      .filter(item => (!id || item.id === Number(id)) && (!from || item.pathId.split('\\').includes(String(from))))
      .filter(item => root !== 'true' || item.root);
  },
};

export default () => {
  for (const [method, handler] of Object.entries(business)) legacy.on(BUSINESS, 'Resource_Handler', method, handler);
  // These are called by their service name alone, so module and method stay empty.
  for (const [service, handler] of Object.entries(named)) legacy.on(service, '', '', handler);
};
