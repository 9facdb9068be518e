/*
 * Answers Android's permission names with what a browser offers. `guards` maps a name to the
 * browser's permission and to a way of provoking its question, since that comes only with use.
 * Checking merely queries the state; requesting queries first and tries the use when the state is
 * neither granted nor denied. Names without a guard are unavailable when checked and denied when
 * requested.
 */
import { Alert } from './alert';
import type { PermissionAnswers, PermissionName, PermissionStatus } from './permissions';

/** The time counts from the user's answer on. A position that can't be found is no refusal. */
const tryLocation = () =>
  new Promise<boolean>(resolve =>
    navigator.geolocation.getCurrentPosition(
      () => resolve(true),
      error => resolve(error.code !== error.PERMISSION_DENIED),
      { maximumAge: Infinity, timeout: 1000 },
    ),
  );

/**
 * The stream is wanted only for the question it raises. Its tracks are stopped at once, or the
 * camera or microphone would stay on.
 */
async function tryMedia(constraints: MediaStreamConstraints) {
  const stream = await navigator.mediaDevices.getUserMedia(constraints);
  for (const track of stream.getTracks()) track.stop();
  return true;
}

interface Guard {
  name: globalThis.PermissionName;
  /** A browser asks only when the page uses what it guards. */
  ask: () => Promise<boolean>;
}

const geolocation: Guard = { name: 'geolocation', ask: tryLocation };

const guards: Partial<Record<PermissionName, Guard>> = {
  ACCESS_COARSE_LOCATION: geolocation,
  ACCESS_FINE_LOCATION: geolocation,
  CAMERA: { name: 'camera', ask: () => tryMedia({ video: true }) },
  RECORD_AUDIO: { name: 'microphone', ask: () => tryMedia({ audio: true }) },
};

/**
 * `query` rejects for names that a browser doesn't know. The result is then undefined, as for a
 * missing guard, so a check says "unavailable" while a request can still ask by use.
 */
async function stateOf(guard?: Guard) {
  try {
    return guard && (await navigator.permissions.query({ name: guard.name })).state;
  } catch {
    return undefined;
  }
}

export async function checkPermission(name: PermissionName): Promise<PermissionStatus> {
  const state = await stateOf(guards[name]);
  if (!state) return 'unavailable';
  return state === 'granted' ? 'granted' : 'denied';
}

/**
 * A state of "denied" is final for the page, as the browser won't ask again. A refusal given just
 * now makes `ask` fail and counts as plain "denied".
 */
async function answerOf(guard?: Guard): Promise<PermissionAnswers[PermissionName]> {
  const state = await stateOf(guard);
  if (state === 'denied') return 'never_ask_again';
  return state === 'granted' || (await guard?.ask().catch(() => false)) ? 'granted' : 'denied';
}

export async function requestPermissions(names: readonly PermissionName[]): Promise<PermissionAnswers> {
  const answers: PermissionAnswers = {};
  // One after the other, because each name looks for a twin among the answers already given. With
  // both locations requested, the first one asks and the second copies its answer.
  for (const name of names) {
    // Both locations are one question here.
    const twin = names.find(other => guards[other] === guards[name] && other in answers);
    answers[name] = twin ? answers[twin] : await answerOf(guards[name]);
  }
  return answers;
}

/** No page can open the browser's settings. */
export const openAppSettings = async () => Alert.alert('', '请在浏览器的网站设置中更改权限');
