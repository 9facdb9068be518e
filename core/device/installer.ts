import { File } from 'expo-file-system';
import { startActivityAsync } from 'expo-intent-launcher';

const GRANT_READ = 1;

/** Hands a package to the system, which takes an update of this app only when it carries the same signature. */
export async function openInstaller(uri: string): Promise<void> {
  await startActivityAsync('android.intent.action.VIEW', {
    data: new File(uri).contentUri,
    type: 'application/vnd.android.package-archive',
    flags: GRANT_READ,
  });
}
