import { wayTo, type ClassName, type Equipment } from './equipment';

declare module './equipment' {
  interface Classes {
    /** The area of a branch, with its substations and lines. */
    SBDGeographicalRegion: true;
    Substation: true;
    /** A transmission line, and a line of the distribution network. */
    SDLine: true;
    Line: true;
    // Classes of their own, so that nothing that lists or measures the customers' equipment takes them in.
    MainTransformer: true;
    Busbar: true;
    GridBreaker: true;
    Disconnector: true;
    Tower: true;
    PoleSwitch: true;
    PoleTransformer: true;
  }
}

/** It is a branch's own, not a customer's. */
export const isOfGrid = ({ id }: Equipment) => wayTo(id)[0]?.className === 'SBDGeographicalRegion';

const tops: ClassName[] = ['Substation', 'SDLine', 'Line'];
const treeOf = (name: string, shown: ClassName) => ({
  name,
  top: 'SBDGeographicalRegion' as const,
  without: tops.filter(other => other !== shown),
});

/** The trees of what the branches themselves own. Each shows one class under the regions. */
export const gridTrees = {
  BDDeviceManageTree: treeOf('变电设备', 'Substation'),
  BDNormDeviceManageTree: treeOf('变电设备', 'Substation'),
  SDDeviceManageTree: treeOf('输电线路', 'SDLine'),
  PWSDDeviceManageTree: treeOf('配网线路', 'Line'),
};
