import { Linking } from 'react-native';

/** Opens an address in the app that takes it; fails when there is none. */
export async function openLink(address: string): Promise<void> {
  await Linking.openURL(address);
}
