/*
 * Answers two calls for a device tree and one for the current values of a device. Both trees come
 * from `treeOf`, which is given the test for what is on offer: anything with measures, or
 * transformers and root bays. The id of a node is what the third call takes.
 */
import { round } from 'es-toolkit';

import type { Call } from '../../answer';
import { list, micro } from '../../micro';
import { formatTime } from '../../world/clock';
import { childrenOf, deviceUnder, equipmentOf, type Equipment } from '../../world/equipment';
import { measuresOf } from '../../world/plant/measuresOf';
import { latestOf } from '../../world/readings';

interface TreeNode {
  id: string;
  name: string;
  classname: string;
  hasRealTimeMeasurement: boolean;
  children: TreeNode[];
}

/** The user's stations in one reply, with the devices that are on offer and the ways to them. */
function treeOf(isOffered: (device: Equipment) => boolean) {
  // Builds the children first, because a device that is not on offer stays as long as something
  // below it does. A bay without measures above a meter that has some is kept with
  // `hasRealTimeMeasurement` false; an empty branch vanishes in `flatMap`.
  const nodesOf = (device: Equipment): TreeNode[] => {
    const { id, name, className: classname } = device;
    const children = childrenOf(id).flatMap(nodesOf);
    const hasRealTimeMeasurement = isOffered(device);
    return hasRealTimeMeasurement || children.length ? [{ id: String(id), name, classname, hasRealTimeMeasurement, children }] : [];
  };
  return ({ user }: Call) => list(equipmentOf(user.orgNo, 'FactoryStation').flatMap(nodesOf));
}

const currentValuesOf = (device: Equipment) =>
  Object.entries(measuresOf(device)).flatMap(([measuretag, { name: measurename, unit, className: typeTag }]) => {
    // A point is a pair of time and value. A measure without one is left out, not shown as empty.
    const point = latestOf(device, measuretag);
    if (!point) return [];
    return {
      devid: String(device.id),
      typeTag,
      measuretag,
      measurename,
      unit,
      value: String(round(point[1], 2)),
      time: formatTime(point[0]),
    };
  });

export default () => {
  micro.post(
    'externormal-microservice-business/common/getEwgFullLoadingTreeData',
    treeOf(device => Object.keys(measuresOf(device)).length > 0),
  );
  micro.post(
    'externormal-microservice-business/common/getRealTimeMeasureFullLoadingTreeData',
    treeOf(({ className, root }) => className === 'PowerTransformer' || (className === 'Bay' && root === true)),
  );
  micro.post('tqfcommon-microservice-business/common/batchQueryMeasure', ({ user, number }) => {
    const device = deviceUnder(user.orgNo, number('id'));
    return list(device ? currentValuesOf(device) : []);
  });
};
