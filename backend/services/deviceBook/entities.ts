/*
 * Serves the forms that view, create, copy and change devices, the writes behind them, and the
 * menu that offers these steps. A call for a form or a write first gets its device through the
 * right it needs; the writes that carry values then check them before they touch a record. A
 * refused or faulty write comes back with success false, which a client has to look at.
 */
import { refuse, refusingBy, type Call, type Handler } from '../../answer';
import { rest } from '../../rest';
import { modelClassOf } from '../../world/deviceBook/modelClasses';
import {
  blankValues,
  changeRecord,
  copiedValues,
  createRecord,
  faultsOf,
  reasonToKeep,
  removeRecord,
  valuesOf,
} from '../../world/deviceBook/records';
import { rightsAt } from '../../world/deviceBook/rights';
import { deviceUnder } from '../../world/equipment';
import { askedDevice, askedValues } from './asked';

/** A write says no in its reply, not by a status. */
const write = (handler: (call: Call) => object): Handler =>
  refusingBy(
    message => ({ success: false, message }),
    call => ({ success: true, ...handler(call) }),
  );

/**
 * The save runs only when no field has a fault. Its result, or nothing, is spread into the reply,
 * and because write spreads this object after its own success: true, the false here wins.
 */
const unlessFaulty = (errorMessageMap: Record<string, string>, save: () => object | void) =>
  Object.keys(errorMessageMap).length ? { success: false, message: '校验未通过', errorMessageMap } : { ...save() };

function create(call: Call) {
  const parent = askedDevice(call, 'parentId', 'modify');
  // The class sent is looked up among those the parent may hold, so one that exists but doesn't
  // belong there is refused as well.
  const className = modelClassOf(parent.className).holds.find(name => name === call.text('className')) ?? refuse('此处不能新增该类设备');
  const values = askedValues(call);
  return unlessFaulty(faultsOf(values, { className, parentId: parent.id }), () => ({ devId: createRecord(className, parent, values).id }));
}

function modify(call: Call) {
  const device = askedDevice(call, 'devId', 'modify');
  const values = askedValues(call);
  return unlessFaulty(faultsOf(values, device), () => changeRecord(device, values));
}

function remove(call: Call) {
  const device = askedDevice(call, 'devId', 'remove');
  const reason = reasonToKeep(device);
  if (reason) refuse(reason);
  removeRecord(device);
  return {};
}

/**
 * An unknown device gives an empty menu and no refusal. Entries without the right are false and
 * are filtered out at the end; the group for new devices also needs a class that can be held.
 */
function contextMenus({ user, number }: Call) {
  const device = deviceUnder(user.orgNo, number('treeviewNodeId'));
  if (!device) return [];
  const may = rightsAt(user, device);
  const childMenus = modelClassOf(device.className).holds.map(className => ({
    contextmenuType: 'CreateDevice',
    contextmenuName: `新增${modelClassOf(className).caption}`,
    className,
  }));
  return [
    may.read && { contextmenuType: 'ViewDevice', contextmenuName: '查看' },
    may.modify && { contextmenuType: 'ModifyDevice', contextmenuName: '修改' },
    may.remove && { contextmenuType: 'RemoveDevice', contextmenuName: '删除' },
    may.modify && childMenus.length > 0 && { contextmenuType: 'Group', contextmenuName: '新增', childMenus },
  ].filter(Boolean);
}

export default () => {
  const at = 'model-openservice/model/';
  const valueMaps: Record<string, Handler> = {
    query: call => valuesOf(askedDevice(call, 'devId', 'read')),
    modify: call => valuesOf(askedDevice(call, 'devId', 'modify')),
    init: call => blankValues(call.text('className'), askedDevice(call, 'parentId', 'modify')),
    // Copying needs two rights: to read the source and to modify the place it goes to.
    copy: call => copiedValues(askedDevice(call, 'copyFromId', 'read'), askedDevice(call, 'pasteParentId', 'modify')),
  };
  for (const [purpose, valueMap] of Object.entries(valueMaps)) {
    rest.post(`${at}entity/valuemap/${purpose}`, call => ({ valueMap: valueMap(call) }));
  }
  for (const [verb, handler] of Object.entries({ create, modify, remove })) rest.post(`${at}entity/${verb}`, write(handler));
  rest.post(`${at}treeview/contextmenus`, call => ({ contextmenus: contextMenus(call) }));
};
