import { clamp } from 'es-toolkit';
import { z } from 'zod';

import { refuse, type Call } from '../answer';
import { legacy } from '../legacy';
import { MINUTE, SECOND } from '../world/clock';
import { demoTable } from '../world/demoTable';
import { deviceUnder } from '../world/equipment';
import { switchBreaker } from '../world/plant/breakers';
import { measuresOf } from '../world/plant/measuresOf';
import { carrierOf } from '../world/plant/wiring';

const USUAL = { takes: 3 * SECOND, obeys: true };

/** By bay: "1P9" and "1P10" of the first customer, which the README names. */
const unusual: Record<number, typeof USUAL> = {
  11000123: { ...USUAL, takes: 40 * SECOND },
  11000125: { ...USUAL, obeys: false },
};

interface Command {
  deviceId: number;
  reply: { commandId: string; done: boolean; success: boolean; commandTime?: number };
  finished: Promise<void>;
}

const commands = demoTable(() => new Map<string, Command>());

/** Keeps no process alive. */
const pause = (time: number) => new Promise<void>(resolve => void setTimeout(resolve, time).unref?.());

function send({ user, number, read }: Call): Command {
  const { command } = read({ command: z.enum(['combine', 'divide']) });
  const device = deviceUnder(user.orgNo, number('devId')) ?? refuse('设备不存在或无权操作');
  if (!measuresOf(device).GEN_unictrl) refuse('该设备不支持遥控');

  const { takes, obeys } = unusual[carrierOf(device).id] ?? USUAL;
  const known = commands();
  const reply = { commandId: `YK${String(known.size + 1).padStart(6, '0')}`, done: false, success: false };
  const finished = pause(takes).then(() => {
    // A command from before the demo data was put back must leave the new data alone.
    if (obeys && known === commands()) switchBreaker(device, command === 'combine');
    Object.assign(reply, { done: true, success: obeys, commandTime: Date.now() });
  });
  const sent = { deviceId: device.id, reply, finished };
  known.set(reply.commandId, sent);
  return sent;
}

function find({ user, text }: Call): Command {
  const command = commands().get(text('commandId'));
  return command && deviceUnder(user.orgNo, command.deviceId) ? command : refuse('遥控命令不存在');
}

/** One call sends a command or asks for one, and waits up to `wait` milliseconds for its end. */
export default () => {
  legacy.on('send_yk_command', '', '', async call => {
    const { reply, finished } = call.args.command ? send(call) : find(call);
    const patience = clamp(Number(call.args.wait) || 0, 0, MINUTE);
    if (patience) await Promise.race([finished, pause(patience)]);
    return reply;
  });
};
