/** Loaded with the first word that somebody speaks. */
const audio = () => import('expo-audio');

export const readMicrophonePermission = async () => (await audio()).getRecordingPermissionsAsync();

export const requestMicrophonePermission = async () => (await audio()).requestRecordingPermissionsAsync();
