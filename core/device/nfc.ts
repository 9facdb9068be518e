import NfcManager, { NfcEvents, type TagEvent } from 'react-native-nfc-manager';

import { nfcFailures, tellRead, tellReadError } from './nfcEvents';

export { onReadError, onReadSuccess } from './nfcEvents';

/** Stands for the reading that is wanted; one that was ended while it started must not go on. */
let wanted: object | undefined;
let isReading = false;

const bytesOf = (field: string | number[]) => (typeof field === 'string' ? new TextEncoder().encode(field) : Uint8Array.from(field));

/** An empty tag comes without a message. */
const hearOfTag = ({ ndefMessage = [] }: Partial<TagEvent>) =>
  tellRead({ records: ndefMessage.map(({ type, payload }) => ({ type: bytesOf(type), payload: bytesOf(payload) })) });

function hearOfSwitch({ state }: { state: string }) {
  if (isReading && state === 'off') tellReadError({ message: nfcFailures.off });
}

async function start(isWanted: () => boolean) {
  if (!(await NfcManager.isSupported())) return nfcFailures.missing;
  await NfcManager.start();
  if (!(await NfcManager.isEnabled())) return nfcFailures.off;
  if (!isWanted()) return undefined;
  NfcManager.setEventListener(NfcEvents.DiscoverTag, hearOfTag);
  NfcManager.setEventListener(NfcEvents.StateChanged, hearOfSwitch);
  isReading = true;
  await NfcManager.registerTagEvent();
  return undefined;
}

/** Reads tags until `endReadNDEF`. The message of its failure is for users. */
export async function beginReadNDEF() {
  const reading = (wanted = {});
  const failure = await start(() => wanted === reading).catch(() => nfcFailures.unstarted);
  if (failure) throw new Error(failure);
}

export function endReadNDEF() {
  wanted = undefined;
  if (isReading) NfcManager.unregisterTagEvent().catch(() => {});
  isReading = false;
}
