/*
 * Plays the native side of an Android phone for the app's bundle: constants, storage, permissions,
 * dialogs and Expo modules are answered from memory, while network requests are really sent.
 * createNativeModules builds one table of modules for a realm and adds the constants to it last;
 * createDialogs keeps a separate stack that a test reads and answers. Objects meant for the app
 * usually pass through the realm's own makers, so that they belong to the bundle's classes and not
 * to Node's. Requests under way are entered in the set that the caller passes in, by which the
 * phone can tell that it is still waiting.
 */
import { randomBytes } from 'node:crypto';

import type { Realm } from './realm';
import type { NativeView } from './views';

type Answer = (...results: unknown[]) => void;
export type NativeModules = Record<string, Record<string, unknown>>;

interface Body {
  string?: string;
  formData?: { headers: [string, string][]; string?: string }[];
}

export const insets = { top: 24, bottom: 48, left: 0, right: 0 };
export const frame = { x: 0, y: 0, width: 393, height: 873 };
const ROW_HEIGHT = 60;
/**
 * The same screen as `frame`, in physical pixels: 1080 / 2.75 is about 393 and 2400 / 2.75 about
 * 873, while 2.75 × 160 gives the 440 dpi. A change to one of the two has to be carried over to
 * the other.
 */
const pixels = { width: 1080, height: 2400, scale: 2.75, fontScale: 1, densityDpi: 440 };

/**
 * Serves twice: the app gets these as constants of the dialog module, and `answer` searches them
 * to turn a button's text into the number that it reports back.
 */
const buttons = { buttonPositive: -1, buttonNegative: -2, buttonNeutral: -3 };

const constants: Record<string, unknown> = {
  PlatformConstants: {
    isTesting: false,
    reactNativeVersion: { major: 0, minor: 86, patch: 0 },
    Version: 35,
    Release: '15',
    Model: 'Phone',
    uiMode: 'normal',
  },
  DeviceInfo: { Dimensions: { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels }, isEdgeToEdge: true },
  SourceCode: { scriptURL: 'file:///data/index.android.bundle' },
  I18nManager: { isRTL: false, doLeftAndRightSwapInRTL: true, localeIdentifier: 'zh_CN' },
  StatusBarManager: { HEIGHT: insets.top, DEFAULT_BACKGROUND_COLOR: 0 },
  AppState: { initialAppState: 'active' },
  DialogManagerAndroid: { buttonClicked: 'buttonClicked', dismissed: 'dismissed', ...buttons },
  BlobModule: { BLOB_URI_SCHEME: 'content', BLOB_URI_HOST: 'blobs' },
  RNCSafeAreaContext: { initialWindowMetrics: { insets, frame } },
};

/**
 * Lower case lets the lookups below find a header however the app spelled it. Of two headers with
 * the same name the later one wins.
 */
const named = (headers: Iterable<[string, string]>) => Object.fromEntries([...headers].map(([name, value]) => [name.toLowerCase(), value]));

/** The phone's network: real requests to the back end, with the phone's own cookie jar. */
function createNetwork({ own, emit }: Realm, backEnd: string, awaited: Set<unknown>) {
  const cookies = new Map<string, string>();
  // Reply texts by request id. They outlive the request, since the app asks for a blob's text only
  // after it has been told of the blob.
  const bodies = new Map<string, string>();

  const formOf = (parts: NonNullable<Body['formData']>) => {
    const form = new FormData();
    for (const { headers, string = '' } of parts)
      form.append(/name="([^"]*)"/.exec(named(headers)['content-disposition'] ?? '')?.[1] ?? '', string);
    return form;
  };

  const Networking = {
    async sendRequest(
      method: string,
      url: string,
      id: number,
      given: Iterable<[string, string]>,
      sent: Body,
      kind: string,
      _parts: boolean,
      _timeout: number,
      withCookies: boolean,
    ) {
      // The content type is set apart because a form must go without the app's own: fetch writes
      // one itself, with the boundary that separates the parts.
      const { 'content-type': type, ...headers } = named(given);
      if (sent.string !== undefined && !type) throw new Error(`Android sends no text without a content type: ${url}`);
      if (withCookies && cookies.size) headers.cookie = [...cookies].map(pair => pair.join('=')).join('; ');
      // Entered before the first await, so the phone counts as waiting from the moment of the
      // call. A request refused above never gets this far and leaves nothing behind.
      awaited.add(id);
      try {
        const reply = await fetch(url.replace(/^http:\/\/localhost(?=\/)/, backEnd), {
          method,
          headers: sent.formData || !type ? headers : { ...headers, 'content-type': type },
          body: sent.formData ? formOf(sent.formData) : sent.string,
        });
        const text = await reply.text();
        for (const cookie of reply.headers.getSetCookie()) {
          // Splits `sid=abc; Path=/` into sid and abc and drops what follows the first semicolon.
          // A cookie of the same name replaces the older value.
          const [, name = '', value = ''] = /^([^=]*)=([^;]*)/.exec(cookie) ?? [];
          cookies.set(name, value);
        }
        // The cookies are stored by now, so a request that the app makes on hearing of this reply
        // already carries them. The app is told the address it asked for, not the one that was
        // really fetched.
        emit('didReceiveNetworkResponse', [id, reply.status, Object.fromEntries(reply.headers), url]);
        // Stored ahead of the next event, because a listener may ask for the blob's text at once.
        bodies.set(`${id}`, text);
        emit('didReceiveNetworkData', [id, kind === 'blob' ? { blobId: `${id}`, offset: 0, size: text.length } : text]);
        emit('didCompleteNetworkResponse', [id, null]);
      } catch {
        // Reached when no connection comes about, for instance. A status such as 500 is an
        // ordinary reply to fetch and takes the path above.
        emit('didCompleteNetworkResponse', [id, 'Failed to connect', false]);
      } finally {
        // Comes after the closing event on either path, so the phone does not stop waiting before
        // the app has been told how the request ended.
        awaited.delete(id);
      }
    },
  };
  return { Networking, FileReaderModule: { readAsText: ({ blobId }: { blobId: string }) => own.resolved(bodies.get(blobId)) } };
}

function createStorage({ own }: Realm) {
  const entries = new Map<string, string>();
  // Answers in a later turn, never within the call itself, and puts null first, where such
  // callbacks expect an error.
  const later = (answer: Answer, ...results: unknown[]) => void setTimeout(() => answer(null, ...results), 0);
  return {
    // A key that was never set comes back paired with null, so the answer has one pair for each
    // key asked for, in the same order.
    multiGet: (keys: string[], answer: Answer) => later(answer, own.copy([...keys].map(key => [key, entries.get(key) ?? null]))),
    multiSet(pairs: [string, string][], answer: Answer) {
      for (const [key, value] of pairs) entries.set(key, value);
      later(answer);
    },
    multiRemove(keys: string[], answer: Answer) {
      for (const key of keys) entries.delete(key);
      later(answer);
    },
  };
}

interface Dialog extends Partial<Record<keyof typeof buttons, string>> {
  title?: string;
  message?: string;
}

/** The system's dialogs, which lie above the app and are none of its views. */
export function createDialogs() {
  // Open dialogs, oldest first. The last one lies in front, and it alone is read and answered.
  const open: { dialog: Dialog; onAction: (action: string, button: number) => void }[] = [];
  return {
    DialogManagerAndroid: {
      showAlert: (dialog: Dialog, _fail: Answer, onAction: (action: string, button: number) => void) =>
        void open.push({ dialog, onAction }),
    },
    /** What the one in front says. */
    question: () => open.at(-1)?.dialog.message,
    answer(text: string) {
      // Taken off before the app hears of the answer, so that a dialog which the app opens in
      // response stays in front. At least one dialog must be open. With buttonNegative labelled
      // 取消, `answer('取消')` reports -2.
      const { dialog, onAction } = open.pop()!;
      const button = Object.entries(buttons).find(([name]) => dialog[name as keyof typeof buttons] === text);
      if (!button) throw new Error(`The dialog has no button ${text}`);
      onAction('buttonClicked', button[1]);
    },
  };
}

/** Modules that the package does without. */
export const ABSENT = new Set([
  'Alipay',
  'DevSettings',
  'EXDevLauncher',
  'ExpoGo',
  'ExpoHaptics',
  'ExpoUpdates',
  'NativeIdleCallbacksCxx',
  'NativeIntersectionObserverCxx',
  'NativeModulesProxy',
  'NativeMutationObserverCxx',
  'NativePerformanceCxx',
  'NativeUnimoduleProxy',
  'PlatformLocalStorage',
  'PushService',
  'RNC_AsyncSQLiteDBStorage',
  'RNHapticFeedback',
  'RNPulsar',
  'WeChatPay',
]);

/** The user allows all but the exact location. */
const isGranted = (permission: string) => permission !== 'android.permission.ACCESS_FINE_LOCATION';

/** What the app finds on the phone. Any method that is missing here exists all the same, and does nothing. */
export function createNativeModules(realm: Realm, backEnd: string, manifest: string, awaited: Set<unknown>): NativeModules {
  const { own } = realm;
  // Made anew with each table, so every phone starts with an empty store.
  const secrets = new Map<string, string>();
  const granted = () => own.resolved({ granted: true, status: 'granted', canAskAgain: true });
  const cache = { cacheDirectory: 'file:///data/cache/', documentDirectory: 'file:///data/files/', bundleDirectory: 'asset:///' };
  const modules: NativeModules = {
    ...createNetwork(realm, backEnd, awaited),
    RNCAsyncStorage: createStorage(realm),
    NativeMicrotasksCxx: { queueMicrotask },
    NativeDOMCxx: {
      linkRootNode: () => ({}),
      getBoundingClientRect: () => own.copy([0, 0, frame.width, frame.height]),
      // A virtual list places its rows itself. All else fills the screen.
      measureLayout: ({ props }: NativeView, _within: NativeView, _fail: Answer, answer: Answer) =>
        answer(0, 0, frame.width, props.position === 'absolute' ? ROW_HEIGHT : frame.height),
    },
    Appearance: { getColorScheme: () => 'light' },
    IntentAndroid: { getInitialURL: () => own.resolved(null), canOpenURL: () => own.resolved(true) },
    PermissionsAndroid: {
      checkPermission: (name: string) => own.resolved(isGranted(name)),
      // Asked for the coarse and the exact location together, it gives granted for the first and
      // denied for the second, keyed by the permission's name.
      requestMultiplePermissions: (names: string[]) =>
        own.resolved(Object.fromEntries([...names].map(name => [name, isGranted(name) ? 'granted' : 'denied']))),
    },
    RNCGeolocation: {
      // Agrees with the permissions above: a request for high accuracy fails as position
      // unavailable, and any other gets a fixed place that is accurate to 2000 metres. Both
      // answers come in a later turn.
      getCurrentPosition: ({ enableHighAccuracy }: { enableHighAccuracy?: boolean }, answer: Answer, fail: Answer) =>
        void setTimeout(() => {
          if (enableHighAccuracy) fail(own.copy({ code: 2, message: 'No location provider available.' }));
          else answer(own.copy({ coords: { latitude: 31.3, longitude: 120.62, accuracy: 2000 }, timestamp: Date.now() }));
        }, 0),
    },
    NativeAnimatedModule: {
      // No frames are played. The animation is reported as finished in a later turn, at its target
      // value or at 0 if it names none, so that work waiting for its end goes on.
      startAnimatingNode: (_id: number, _node: number, { toValue }: { toValue?: number }, answer?: Answer) =>
        void setTimeout(() => answer?.(own.copy({ finished: true, value: toValue ?? 0 })), 0),
    },
    CookieManager: { getCookies: () => own.resolved({}), setCookie: () => own.resolved(true) },
    NfcManager: { isSupported: (_tech: string, answer: Answer) => answer(null, false) },
    // Below, those of Expo.
    ExponentConstants: { manifest, executionEnvironment: 'bare', statusBarHeight: insets.top },
    ExponentFileSystem: cache,
    ExpoApplication: { nativeApplicationVersion: '1.0.0', nativeBuildVersion: '1', androidId: '0123456789abcdef' },
    ExpoCamera: { getCameraPermissionsAsync: granted, requestCameraPermissionsAsync: granted },
    ExpoCrypto: {
      getRandomBytes: (size: number) => own.bytes(randomBytes(size)),
      // Fills the caller's own array in place, whereas getRandomBytes hands out a new one made in
      // the realm.
      getRandomValues: (bytes: Uint8Array) => bytes.set(randomBytes(bytes.length)),
    },
    ExpoVideo: {
      VideoPlayer: class extends realm.expo.SharedObject! {
        /**
         * Only the module itself answers for methods it lacks. A player is a plain instance of
         * this class, so whatever the app calls on it has to be written out here or inherited.
         */
        play() {}
      },
    },
    ExpoFontLoader: { getLoadedFonts: () => own.copy([]) },
    ExpoSecureStore: {
      getValueWithKeySync: (key: string) => secrets.get(key) ?? null,
      setValueWithKeySync(value: string, key: string) {
        // Lets `user.token` pass but refuses `user:token` and an empty key, so that a bad key
        // shows up in a test.
        if (!/^[\w.-]+$/.test(key)) throw new Error(`Not a key of the encrypted store: ${key}`);
        secrets.set(key, value);
      },
    },
  };
  // Modules that have constants but no methods above, such as AppState, come into being here. Each
  // call makes a fresh copy, so a change by the app does not reach the next caller.
  for (const [name, value] of Object.entries(constants)) modules[name] = { ...modules[name], getConstants: () => own.copy(value) };
  return modules;
}
