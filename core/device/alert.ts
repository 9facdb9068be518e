import { type AlertStatic, Alert as SystemAlert } from 'react-native';

/** The system's own dialog, which is missing in the browser. */
export const Alert: Pick<AlertStatic, 'alert'> = SystemAlert;
