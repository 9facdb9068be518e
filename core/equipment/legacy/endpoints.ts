import { mapValues } from 'es-toolkit';
import { z, type ZodType } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { businessCall, namedCall } from '~/core/api/legacyCall';
import { multipart } from '~/core/api/multipart';
import { AsText, Id, Label, listOf, rowsOf } from '~/core/api/replyParts';
import { plain } from '~/core/api/takes';

const TIMEOUT = 15_000;

/** A method of the handler that knows the archive of devices. */
export const resourceEndpoint = <Args extends object, Payload>(method: string, schema: ZodType<Payload>) =>
  endpoint({
    name: ['resource', method],
    via: 'legacy',
    send: (params: Args) => businessCall({ module: 'RESOURCE', method, params }),
    take: plain(schema),
    timeout: TIMEOUT,
  });

/** What the service leaves out, or sends as null, is absent. */
const maybe = <T>(schema: ZodType<T>) => schema.nullish().transform(value => value ?? undefined);

const Text = maybe(AsText);
const Flag = z.boolean().optional().catch(undefined);
const Pinyin = z.array(z.array(z.string())).optional().catch(undefined);

export interface LoadedNode {
  /** Its place in the tree view. */
  viewId: Id;
  type?: Id;
  deviceId?: Id;
  className?: string;
  name?: string;
  /** For each character of the name, its spellings. */
  pinyin?: string[][];
  isLeaf?: boolean;
  children?: LoadedNode[];
}

const LoadedNode: ZodType<LoadedNode> = z
  .object({
    treeviewNodeId: Id,
    type: maybe(Id),
    entityId: maybe(Id),
    className: Text,
    name: Text,
    pinyin: Pinyin,
    leaf: Flag,
    children: maybe(z.lazy(() => rowsOf(LoadedNode))),
  })
  .transform(({ treeviewNodeId: viewId, entityId: deviceId, leaf: isLeaf, ...node }) => ({ ...node, viewId, deviceId, isLeaf }));

/** The top level; or the level below `parentNode`; or the way down to `targetDevId`. */
export const getDevTreeNodes = resourceEndpoint<{ treeViewName: string; parentNode?: object; targetDevId?: Id }, LoadedNode[]>(
  'getDevTreeNodes',
  listOf(LoadedNode),
);

const DeviceHit = z.looseObject({ id: Id, name: Label, pinyin: Pinyin });
export type DeviceHit = z.infer<typeof DeviceHit>;

export const queryDev = resourceEndpoint<{ q?: string; start: number; limit: number }, DeviceHit[]>('queryDev', listOf(DeviceHit));

const FactoryStationInfo = z
  .object({
    id: Id,
    name: Text,
    address: Text,
    contactname: Text,
    contactphone: Text,
    telephone: Text,
    capacity: maybe(Id),
    buro: Text,
    subburo: Text,
  })
  .transform(({ contactname: contactName, contactphone: contactPhone, ...station }) => ({ ...station, contactName, contactPhone }));
export type FactoryStationInfo = z.infer<typeof FactoryStationInfo>;

export const getFactoryInfo = resourceEndpoint<{ factoryId?: Id; subburoNo?: string }, FactoryStationInfo[]>(
  'getFactoryInfo',
  z.preprocess(reply => (reply ? [reply] : []), z.array(FactoryStationInfo)),
);

const BayRecord = z.looseObject({
  id: Id,
  /** Through it the organisation draws all its power. */
  root: Flag,
  subburo: Text,
  /** The ids of the nodes above it, with backslashes between. */
  pathId: Text,
});
export type BayRecord = z.infer<typeof BayRecord>;

export interface BayFilter {
  id?: Id;
  /** A node that the bays lie under. */
  from?: Id;
  orgNo?: string;
  bayType?: string;
  root?: boolean;
}

export const getBays = endpoint({
  name: 'bays',
  via: 'legacy',
  // The service wants every field, also an empty one.
  send: ({ id, from, orgNo, bayType, root }: BayFilter) =>
    namedCall('bay', {}, multipart(mapValues({ id, from, orgNo, bayType, root }, value => String(value ?? '')))),
  take: plain(listOf(BayRecord)),
  timeout: TIMEOUT,
});
