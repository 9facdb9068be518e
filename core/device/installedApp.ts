import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';

/** The version as users know it, if the phone tells it. */
export const appVersion: string | undefined = nativeApplicationVersion ?? undefined;

/** Grows with every release; 0 when the phone doesn't tell it. */
export const buildNumber = Number(nativeBuildVersion) || 0;
