import { getAndroidId } from 'expo-application';

/** The Android id, by which the back ends know the phone. */
export const getDeviceId = async () => getAndroidId();
