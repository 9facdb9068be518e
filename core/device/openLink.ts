import { Linking } from 'react-native';

/** Opens an address in the app that takes it; fails when there is none. */
export async function openLink(address: string): Promise<void> {
  await Linking.openURL(address);
}

/** Whether an app takes the address. Android tells only for the schemes that `app.json` names. */
export async function canOpenLink(address: string): Promise<boolean> {
  try {
    return await Linking.canOpenURL(address);
  } catch {
    return false;
  }
}
