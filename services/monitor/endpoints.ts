import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { namedCall } from '~/core/api/legacyCall';
import { AsNumber, Id, Label, listIn, OptionalText } from '~/core/api/replyParts';
import { acknowledged, plain, usableList } from '~/core/api/takes';

/** "combine" closes a breaker, "divide" opens it. */
export type BreakerCommand = 'combine' | 'divide';

const CommandReply = z.object({
  done: z.boolean().nullish(),
  success: z.boolean().nullish(),
  commandId: Id.nullish(),
  commandTime: Id.nullish(),
});
export type CommandReply = z.infer<typeof CommandReply>;

/** Hands the command over; the server does not wait for its outcome. */
export const sendCommand = endpoint({
  name: 'breaker-command',
  via: 'legacy',
  send: ({ devId, command }: { devId: Id; command: BreakerCommand }) =>
    namedCall('send_yk_command', { devId: String(devId), wait: 'false', command }),
  writes: true,
  acts: true,
  take: plain(CommandReply),
  timeout: 15_000,
});

const SERVER_WAIT = 60_000;

export const awaitCommand = endpoint({
  name: 'breaker-command-outcome',
  via: 'legacy',
  send: ({ commandId }: { commandId?: Id }) =>
    namedCall('send_yk_command', { commandId: commandId?.toString(), wait: String(SERVER_WAIT) }),
  take: plain(CommandReply),
  timeout: SERVER_WAIT + 5000,
});

const RoomDevice = z.object({ id: AsNumber, name: Label, className: Label });
export type RoomDevice = z.infer<typeof RoomDevice>;

/** The devices of one class below an entity; `pageRequest` counts from 0. */
export const getDevicesByClass = endpoint({
  name: ['device-tree', 'PaginationUserDevByClassName'],
  via: 'olderService',
  path: 'model-openservice/devtree/PaginationUserDevByClassName',
  send: (json: { parentId: Id; className: string; pageSize: number; pageRequest: number; userName: string }) => ({ json }),
  take: plain(listIn('pageDatas', RoomDevice)),
});

const CONTROLLERS = 'tqfcommon-microservice-business/wywl';

export const getControllerStates = endpoint({
  name: 'controller-states',
  via: 'olderMicro',
  path: `${CONTROLLERS}/queryHdKzqInfo`,
  send: (_: undefined) => ({}),
  background: true,
  take: usableList(z.object({ sbid: OptionalText, kzqstatus: OptionalText })),
});

const RunDatum = z.object({
  measuretag: OptionalText,
  measurename: OptionalText,
  value: OptionalText,
  /** The value after conversion, which counts where `ischange` is "1". */
  cvalue: OptionalText,
  ischange: OptionalText,
  unit: OptionalText,
  time: OptionalText,
});
export type RunDatum = z.infer<typeof RunDatum>;

const ofDevice = (query: { sbid: Id }) => ({ query });

export const getRunData = endpoint({
  name: 'run-data',
  via: 'olderMicro',
  path: `${CONTROLLERS}/queryDevTagsAndRunDatas`,
  send: ofDevice,
  background: true,
  take: usableList(RunDatum),
});

/** Has the controller read anew; its values arrive a little later. */
export const readController = endpoint({
  name: 'read-controller',
  via: 'olderMicro',
  path: `${CONTROLLERS}/asynReadRunData`,
  send: ofDevice,
  take: acknowledged(),
});
