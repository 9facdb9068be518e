import { readdirSync, readFileSync } from 'node:fs';

import { ABSENT, createDialogs, createNativeModules } from './nativeModules';
import type { Place } from './places';
import { createRealm } from './realm';
import { createScreen, type NativeView, textOf } from './views';

const FOLDER = 'dist-android/_expo/static/js/android';
export const bundle = () => `${FOLDER}/${readdirSync(FOLDER)[0]}`;
const { expo: manifest } = JSON.parse(readFileSync('app.json', 'utf8')) as { expo: object };

const nothing = () => undefined;

/** Whatever is asked of it is there. */
const complete = (known: object, make: (name: string) => unknown) =>
  new Proxy(known as Record<string | symbol, unknown>, {
    get(target, name) {
      if (name in target || typeof name === 'symbol' || name === 'then' || name === 'toJSON') return target[name];
      return (target[name] = make(name));
    },
  });

/** Makes each entry when it is first asked for, and none of those that the phone lacks. */
function registry(make: (name: string) => unknown) {
  const made = new Map<string | symbol, unknown>();
  const get = (name: string | symbol) => {
    if (typeof name === 'symbol' || ABSENT.has(name)) return undefined;
    if (!made.has(name)) made.set(name, make(name));
    return made.get(name);
  };
  return { get, all: new Proxy({}, { get: (_, name) => get(name), has: (_, name) => !ABSENT.has(String(name)) }) };
}

type Factory = (...args: unknown[]) => void;
type Define = (factory: Factory, ...more: unknown[]) => void;

/** The Android bundle on a stand-in for the phone: a bare engine, a native side that answers, and the views that the app builds. */
export function startPhone(backEnd: string) {
  const realm = createRealm();
  const { global, own, expo, run, emit } = realm;
  const failures: string[] = [];
  const fail = (error: unknown) => failures.push(String((error as Error | undefined)?.stack ?? error));

  const { renderer, views, placeOf, report, shown, drawings } = createScreen(realm, fail);

  const awaited = new Set<unknown>();
  const known = createNativeModules(realm, backEnd, JSON.stringify(manifest), awaited);
  const { DialogManagerAndroid, ...dialogs } = createDialogs();
  Object.assign(known, { DialogManagerAndroid: { ...known.DialogManagerAndroid, ...DialogManagerAndroid } });
  const modules = registry(name => complete(known[name] ?? {}, method => (method === 'getConstants' ? own.object : nothing)));
  const expoModules = registry(name =>
    complete(Object.assign(new expo.NativeModule!(), known[name]), member => {
      if (/^[A-Z]/.test(member)) return class extends expo.SharedObject! {};
      return member.endsWith('Async') ? () => own.resolved(null) : nothing;
    }),
  );

  const callable = new Map<string, () => unknown>();
  const ofApp = <Module>(name: string) => {
    const found = callable.get(name)!() as { default?: Module };
    return found.default ?? (found as Module);
  };

  Object.assign(global, {
    HermesInternal: { hasPromise: () => true, hasES6Class: () => true, getRuntimeProperties: own.object },
    nativePerformanceNow: () => performance.now(),
    nativeLoggingHook: (text: string, level: number) => void (level > 2 && fail(text)),
    emitToApp: (name: string, value: unknown) =>
      ofApp<{ emit: (name: string, value: unknown) => void }>('RCTDeviceEventEmitter').emit(name, value),
    RN$Bridgeless: true,
    RN$enableMicrotasksInReact: true,
    RN$useAlwaysAvailableJSErrorHandling: true,
    RN$handleException: (error: unknown) => fail(error) > 0,
    RN$registerCallableModule: (name: string, module: () => unknown) => callable.set(name, module),
    RN$LegacyInterop_UIManager_getConstants: own.object,
    RN$LegacyInterop_UIManager_getConstantsForViewManager: own.object,
    RN$LegacyInterop_UIManager_getDefaultEventTypes: own.object,
    __nativeComponentRegistry__hasComponent: () => true,
    __turboModuleProxy: (name: string) => modules.get(name) ?? null,
    nativeModuleProxy: modules.all,
    nativeFabricUIManager: complete(renderer, name => (name.startsWith('unstable_') ? 0 : nothing)),
    expo: { ...expo, modules: expoModules.all, getViewConfig: () => own.copy({ validAttributes: {}, directEventTypes: {} }) },
    // Animations then run in the engine itself, as their package does it for tests.
    jest: {},
    __workletsModuleProxy: complete({}, () => own.object),
  });

  // The bundle defines its modules through `__d`.
  let codeRun = 0;
  const counted =
    (factory: Factory): Factory =>
    (...args) => {
      codeRun += String(factory).length;
      factory(...args);
    };
  global.counting =
    (define: Define): Define =>
    (factory, ...more) =>
      define(counted(factory), ...more);
  const code = readFileSync(bundle(), 'utf8').replace('\n__d(', '\n__d=counting(__d);__d(');

  // Animations take along views, which only the phone's own engine can hand over.
  const refusal = 'new Error(`[Worklets] Cannot copy';
  run(code.replace(`throw ${refusal}`, `return{};${refusal}`), 'bundle.js');
  const start = { rootTag: 1, initialProps: {}, fabric: true };
  ofApp<{ runApplication: (name: string, options: unknown) => void }>('AppRegistry').runApplication('main', own.copy(start));

  /** By which touches are timed. */
  let clock = 0;
  const find = (label: string) => {
    const found = views().find(view => view.props.accessibilityLabel === label || (view.name === 'RCTText' && textOf(view) === label));
    if (!found) throw new Error(`Nothing says ${label}`);
    return found;
  };
  return {
    /** Whatever the app or the renderer complains of. */
    failures,
    /** The length of the modules that have run so far. */
    codeRun: () => codeRun,
    views,
    shown,
    /** How often the app has drawn so far. */
    drawings,
    /** For the back end, or for its own next turn: a reply takes several to reach whoever asked. */
    isWaiting: () => awaited.size > 0 || realm.hasWorkDue(),
    texts: () =>
      views()
        .filter(({ name }) => name === 'RCTText')
        .map(textOf),
    /** The first view with this text or label. */
    find,
    /** A tap of its own, unless it comes soon `after` the last one. Gives its place, where another may follow `at` whatever lies there then. */
    press(label: string | NativeView, { after = 1000, at }: { after?: number; at?: Place } = {}) {
      const view = typeof label === 'string' ? find(label) : label;
      const { x, y } = at ?? placeOf(view);
      clock += after;
      const touch = { identifier: 0, pageX: x, pageY: y, locationX: 1, locationY: 1, timestamp: clock };
      report(view, 'topTouchStart', { ...touch, touches: [touch], changedTouches: [touch] });
      report(view, 'topTouchEnd', { ...touch, touches: [], changedTouches: [touch] });
      return { x, y };
    },
    /** Types into the screen's first, second … field. */
    write: (place: number, text: string) =>
      report(shown().filter(({ name }) => name === 'AndroidTextInput')[place]!, 'topChange', { text, eventCount: 1 }),
    open: (path: string) => emit('url', { url: `tavrin://${path}` }),
    back: () => emit('hardwareBackPress'),
    ...dialogs,
    close: realm.close,
  };
}

export type Phone = ReturnType<typeof startPhone>;
