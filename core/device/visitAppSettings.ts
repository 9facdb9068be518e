import { AppState } from 'react-native';

import { onAppState, type AppActivity } from './appState';
import { openAppSettings } from './permissions';

/** Long enough for the settings to cover the app. */
const LEAVING = 1000;

/** Whether the app comes to the front, or leaves it, within the time given. */
const appTurns = (wanted: AppActivity, limit?: number) =>
  new Promise<boolean>(resolve => {
    if ((AppState.currentState === 'active') === (wanted === 'active')) return resolve(true);
    const end = (hasTurned: boolean) => {
      clearTimeout(timer);
      stop();
      resolve(hasTurned);
    };
    const stop = onAppState(activity => activity === wanted && end(true));
    const timer = limit === undefined ? undefined : setTimeout(end, limit, false);
  });

/** Sends the user to the app's page in the system settings, and ends when they are back; a browser has no such page. */
export async function visitAppSettings() {
  await openAppSettings();
  if (await appTurns('background', LEAVING)) await appTurns('active');
}
