import dayjs from 'dayjs';

import { delay } from '~/core/tools/basics';

export const ActionType = { menu: 'MenuClick', link: 'LinkClick' } as const;

/** What does not change while the app runs. */
export interface Client {
  clientOs: string;
  clientType: string;
  clientScreenResolution: string;
}

interface User {
  /** Tells sign-ins apart and is of no use to anybody else. */
  sessionId: string;
  userNo: string;
}

/** That a user opened a function, and for how long, as the data-analysis service takes it. */
export interface BehaviorRecord extends User, Client {
  behaviorPath: string;
  behaviorTime: string;
  /** The group of the function. */
  moduleName?: string;
  functionName?: string;
  actionTarget?: string;
  actionType: string;
  exitTime?: string;
}

export interface Visit {
  /** The names from the main tab down to the function. */
  path?: readonly string[];
  group?: string;
  module?: string;
  actionType?: string;
}

interface Options {
  client: Client;
  /** Who is signed in, if anybody. */
  getUser: () => User | undefined;
  save: (records: readonly BehaviorRecord[], signal: AbortSignal) => Promise<unknown>;
}

const GAP = 10_000;
const ATTEMPTS = 3;
const PAUSE = 500;

const now = () => dayjs().format('YYYY-MM-DD HH:mm:ss');

/** Collects what users open and sends it in batches. What could not be sent goes with the next batch. */
export function createRecorder({ client, getUser, save }: Options) {
  const open = new Set<BehaviorRecord>();
  const queue: BehaviorRecord[] = [];
  const upload = createUpload(queue, save);

  const close = (record: BehaviorRecord) => {
    if (!open.delete(record)) return false;
    queue.push(Object.assign(record, { exitTime: now() }));
    return true;
  };

  return {
    /** Opens a record and gives the function that closes it. */
    record({ path = [], group, module, actionType = ActionType.menu }: Visit) {
      const user = getUser();
      if (!user) return () => {};
      const record: BehaviorRecord = {
        ...user,
        behaviorPath: path.join(' > '),
        behaviorTime: now(),
        moduleName: group,
        functionName: module,
        ...client,
        actionTarget: path.at(-1),
        actionType,
      };
      open.add(record);
      return () => {
        if (close(record)) upload.soon();
      };
    },
    flush() {
      open.forEach(close);
      upload.now();
    },
  };
}

function createUpload(queue: BehaviorRecord[], save: Options['save']) {
  let running: AbortController | undefined;
  let isWantedAgain = false;
  let gap: ReturnType<typeof setTimeout> | undefined;
  let isWaiting = false;

  async function send(signal: AbortSignal) {
    for (let attempt = 1; ; attempt += 1) {
      const { length } = queue;
      try {
        await save(queue.slice(0, length), signal);
        if (!signal.aborted) queue.splice(0, length);
        return;
      } catch {
        if (attempt === ATTEMPTS) return;
      }
      await delay(PAUSE * attempt);
      if (signal.aborted) return;
    }
  }

  async function start() {
    if (!queue.length) return;
    if (running) {
      isWantedAgain = true;
      return;
    }
    const own = new AbortController();
    running = own;
    isWantedAgain = false;
    await send(own.signal);
    if (running !== own) return;
    running = undefined;
    if (isWantedAgain) setTimeout(start);
  }

  function soon() {
    if (gap) {
      isWaiting = true;
      return;
    }
    isWaiting = false;
    gap = setTimeout(() => {
      gap = undefined;
      if (isWaiting) soon();
    }, GAP);
    void start();
  }

  return {
    /** At once after a quiet spell, else together with what follows within ten seconds. */
    soon,
    /** In place of whatever is under way: it may not end before the app is stopped. */
    now() {
      clearTimeout(gap);
      gap = undefined;
      running?.abort();
      running = undefined;
      void start();
    },
  };
}
