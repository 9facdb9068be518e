/*
 * Lets the user browse devices as a tree and search them by name, through two methods of the
 * legacy resource handler. Both look only at equipment under the user's organisation. The tree
 * depends on a named view, which decides the tops, the children and the way to a device;
 * `treeNode` gives each item its shape, and `opened` nests these nodes along a way.
 */
import { z } from 'zod';

import { refuse, type Call } from '../answer';
import { BUSINESS, legacy } from '../legacy';
import { isOfEnergyModel } from '../world/energyUnits';
import { deviceUnder, equipmentUnder, type Equipment } from '../world/equipment';
import { isOfGrid } from '../world/grid';
import { syllablesOf } from '../world/spelling';
import { childrenIn, topsIn, treeViews, wayIn, type TreeView } from '../world/treeViews';

const pinyinOf = (name: string) => syllablesOf(name).map(syllable => [syllable]);

/**
 * The node id is the view's position in `treeViews`, counted from 1, so reordering that map
 * changes the ids. `leaf` asks the view itself and is right even where `children` is left out.
 */
const treeNode = (view: TreeView, { id, name, className }: Equipment, children?: object[]) => ({
  treeviewNodeId: [...treeViews.values()].indexOf(view) + 1,
  type: '0',
  entityId: id,
  className,
  name,
  pinyin: pinyinOf(name),
  leaf: !childrenIn(view, id).length,
  children,
});

/** The first of a way, with every level down to its last. */
function opened(view: TreeView, item: Equipment, [next, ...rest]: Equipment[]): object {
  // Only the child on the way receives the rest of it; its siblings get an empty way, which ends
  // the recursion there. For the way B, C under A, all children of A and of B appear, and C stays
  // closed. The comparison is by identity, so `wayIn` and `childrenIn` must hand out the same
  // objects.
  const children = next && childrenIn(view, item.id).map(child => opened(view, child, child === next ? rest : []));
  return treeNode(view, item, children);
}

/** The level below a node; one device; the top above a device with the way down to it; or else all tops. */
function treeNodes({ user, read }: Call) {
  const Id = z.coerce.number().optional();
  const { treeViewName, parentNode, devId, targetDevId } = read({
    treeViewName: z.string().default('DeviceManageTree'),
    parentNode: z.object({ entityId: Id }).optional(),
    devId: Id,
    targetDevId: Id,
  });
  const view = treeViews.get(treeViewName) ?? refuse(`没有设备树 ${treeViewName}`);
  const nodes = (items: Equipment[]) => items.map(item => treeNode(view, item));
  // The order matters when several ids are sent: a parent node goes before `devId`, and that
  // before `targetDevId`.
  const named = parentNode?.entityId ?? devId ?? targetDevId;
  if (named === undefined) return nodes(topsIn(view, user.orgNo));

  const device = deviceUnder(user.orgNo, named);
  // A device that this view does not hold has no way in it, so `top` is undefined and the reply is
  // empty.
  const [top, ...below] = device ? wayIn(view, device) : [];
  if (!device || !top) return [];
  if (parentNode) return nodes(childrenIn(view, device.id));
  return devId ? nodes([device]) : [opened(view, top, below)];
}

/** By its characters, their whole spelling or its initials. */
function isCalled({ name }: Equipment, sought: string) {
  if (name.toLowerCase().includes(sought)) return true;
  // Only a query of plain letters and digits can match a spelling, so others stop here.
  if (!/^[a-z\d]+$/.test(sought)) return false;
  const syllables = syllablesOf(name);
  // The syllables are joined whole and by first letters: 二号车间 is found by 'erhaochejian' and by
  // 'ehcj'. `sought` must already be in lower case.
  return [syllables, syllables.map(syllable => syllable[0])].some(letters => letters.join('').toLowerCase().includes(sought));
}

function search({ user, args, paged }: Call) {
  const sought = String(args.q ?? '')
    .trim()
    .toLowerCase();
  // A blank query finds nothing; without this check it would match every name, since each contains
  // the empty text.
  const found = sought
    ? equipmentUnder(user.orgNo).filter(item => isCalled(item, sought) && !isOfGrid(item) && !isOfEnergyModel(item))
    : [];
  return paged(found, 10).map(({ id, name, className }) => ({ id, name, className, pinyin: pinyinOf(name) }));
}

export default () => {
  legacy.on(BUSINESS, 'Resource_Handler', 'getDevTreeNodes', treeNodes);
  legacy.on(BUSINESS, 'Resource_Handler', 'queryDev', search);
};
