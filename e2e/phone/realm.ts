import { createContext, runInContext, type Context } from 'node:vm';

type Timer = ReturnType<typeof setTimeout>;

/** What Node's engine has and the phone's has not. */
const missing = [
  'WebAssembly',
  'SharedArrayBuffer',
  'Atomics',
  'console',
  'Array.fromAsync',
  'Array.prototype.toSorted',
  'Array.prototype.toReversed',
  'Array.prototype.toSpliced',
  'Array.prototype.with',
  'Object.groupBy',
  'Map.groupBy',
  'Promise.withResolvers',
];

// The bundle asks for the class of many a value, so it must get values of its own.
const makers = `({
  copy: text => text === undefined ? undefined : JSON.parse(text),
  resolved: text => Promise.resolve(text === undefined ? undefined : JSON.parse(text)),
  bytes: list => Uint8Array.from(list),
  object: () => ({}),
})`;

const expoClasses = `(() => {
  class EventEmitter {
    listeners = {};
    addListener(name, listener) {
      (this.listeners[name] ??= new Set()).add(listener);
      return { remove: () => this.listeners[name].delete(listener) };
    }
    removeAllListeners(name) { delete this.listeners[name]; }
    listenerCount(name) { return this.listeners[name]?.size ?? 0; }
  }
  class NativeModule extends EventEmitter {}
  class SharedObject extends EventEmitter { release() {} }
  class SharedRef extends SharedObject {}
  return { EventEmitter, NativeModule, SharedObject, SharedRef };
})()`;

/** A bare engine, as the phone's is before the app starts: without a page, and without anything of Node's. */
export function createRealm() {
  const context: Context = createContext({});
  const run = (code: string, filename?: string) => runInContext(code, context, { filename }) as unknown;
  const global = run('globalThis') as Record<string, unknown>;
  for (const name of missing) run(`delete ${name}`);

  const timers = new Map<number, Timer>();
  /** Those without a delay: by them the app hands work on to itself. */
  const due = new Set<number>();
  let last = 0;
  const timer =
    (start: (work: () => void, delay?: number) => Timer) =>
    (work: (...args: unknown[]) => void, delay?: number, ...args: unknown[]) => {
      const id = ++last;
      if (!delay) due.add(id);
      const ring = () => {
        due.delete(id);
        work(...args);
      };
      timers.set(id, start(ring, delay));
      return id;
    };
  const stop = (id: number) => {
    clearTimeout(timers.get(id));
    timers.delete(id);
    due.delete(id);
  };
  const soon = timer(setTimeout);
  Object.assign(global, {
    global,
    setTimeout: soon,
    setInterval: timer(setInterval),
    clearTimeout: stop,
    clearInterval: stop,
    requestAnimationFrame: (draw: (time: number) => void) => soon(() => draw(performance.now()), 16),
    cancelAnimationFrame: stop,
    setImmediate: (work: () => void) => soon(work, 0),
    clearImmediate: stop,
    queueMicrotask,
    btoa,
    atob,
  });

  const own = run(makers) as Record<string, (given?: unknown) => unknown>;
  const make = (maker: string) => (value?: unknown) => own[maker]!(JSON.stringify(value));
  global.TextEncoder = class {
    encode = (text: string) => own.bytes!(Buffer.from(text));
  };

  /** Reaches the listeners that the app has for what the phone reports. */
  const emit = (name: string, value?: unknown) => (global.emitToApp as (name: string, value: unknown) => void)(name, make('copy')(value));
  return {
    run,
    global,
    emit,
    expo: run(expoClasses) as Record<string, new () => Record<string, unknown>>,
    own: {
      copy: make('copy'),
      resolved: make('resolved'),
      bytes: (list: Iterable<number>) => own.bytes!(list),
      object: () => own.object!(),
    },
    hasWorkDue: () => due.size > 0,
    close: () => [...timers.keys()].forEach(stop),
  };
}

export type Realm = ReturnType<typeof createRealm>;
