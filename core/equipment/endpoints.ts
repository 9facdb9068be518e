import { z, type ZodType } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { Id, Label, listIn, listOf, OptionalText } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';

import type { DeviceNodeInfo, DeviceRecord } from './deviceNode';

const ask = <Args extends object, Payload>(method: string, take: ZodType<Payload>, fixed?: object) =>
  endpoint({
    name: ['device-tree', method],
    via: 'olderService',
    path: `model-openservice/devtree/${method}`,
    send: (args: Args) => ({ json: { ...fixed, ...args } }),
    take: plain(take),
  });

// Trees differ in what their nodes tell, and all of it goes back to the service.
const Nodes = z
  .object({ treeNodes: listOf(z.custom<DeviceRecord>(node => typeof node === 'object' && node !== null)) })
  .transform(({ treeNodes }) => treeNodes);

interface OfUser {
  /** The number of the signed-in user. */
  userName: string;
}

export const getDeviceTreeRootNode = ask<OfUser & { treeviewName: string }, DeviceRecord[]>('GetDevTreeRootNodes', Nodes);

export const getDeviceTreeChildNodes = ask<OfUser & { parentNode: DeviceNodeInfo | DeviceRecord }, DeviceRecord[]>(
  'GetDevTreeChildNodes',
  Nodes,
);

/** The node of a device, if the tree has it. */
export const getDeviceTreeNode = ask<{ treeviewName: string; devId: Id; className: string }, DeviceRecord | undefined>(
  'GetDevTreeNodes',
  Nodes.transform(([first]) => first),
);

const Found = z
  .looseObject({ id: Id, name: Label, className: OptionalText, pathId: OptionalText })
  .transform(found => ({ ...found, pathIds: [...(found.pathId ?? '').split('\\').filter(Boolean), String(found.id)] }));

/** A device found by its name; `pathIds` are the entities from the top down to itself. */
export type DeviceSearchResult = z.infer<typeof Found>;

export const searchDevice = ask<OfUser & { searchName: string; topSize?: number }, DeviceSearchResult[]>(
  'SearchUserDevList',
  listIn('datas', Found),
  { topSize: 100 },
);

/** Those of the devices that have real-time measurements. */
export const filterMeasurableDevice = ask<{ filterDevs: readonly Id[] }, Id[]>('FilterMeasureDevs', listIn('filteredDevs', Id));
