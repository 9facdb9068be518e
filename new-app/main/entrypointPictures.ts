// Written by scripts/icons; change the drawings there.
import { vectorPicture } from './vectorPicture';

/**
 * Each picture is a colour followed by two strings of SVG path data. The closed outlines stand in
 * the first string and the open lines in the second, and all coordinates lie between 0 and 24.
 */
export const SvgIcAlarm = vectorPicture('#E5533D', 'M6 16.5v-4.5a6 6 0 0 1 12 0v4.5zM4.5 16.5h15a1 1 0 0 1 1 1v2.5a1 1 0 0 1 -1 1h-15a1 1 0 0 1 -1 -1v-2.5a1 1 0 0 1 1 -1z', 'M9.5 12.5A2.5 2.5 0 0 1 12 10M12 1.5v2M3.8 4.8l1.4 1.4M20.2 4.8l-1.4 1.4');
export const SvgIcAlarmHistory = vectorPicture('#E5533D', 'M12 2.8a6.2 6.2 0 0 0-6.2 6.2c0 5-1.8 6.3-2.6 8.2h17.6c-.8-1.9-2.6-3.2-2.6-8.2A6.2 6.2 0 0 0 12 2.8z', 'M9.6 20.2a2.5 2.5 0 0 0 4.8 0');
/**
 * `M12 17h.01` is a line of almost no length that serves as the dot below the bar from y 9 to y
 * 14.
 */
export const SvgIcHazard = vectorPicture('#F2830F', 'M10.6 3.8 2.5 18.2a1.6 1.6 0 0 0 1.4 2.3h16.2a1.6 1.6 0 0 0 1.4-2.3L13.4 3.8a1.6 1.6 0 0 0-2.8 0z', 'M12 9v5M12 17h.01');
/**
 * Two circles of radius 5.2 around (12, 8.7) and (12, 15.3). Their centres are 6.6 apart, less
 * than the diameter of 10.4, so they overlap. Each is made of two half arcs, since an arc that
 * ends where it starts draws nothing.
 */
export const SvgIcTransformer = vectorPicture('#027BDE', 'M6.8 8.7a5.2 5.2 0 1 0 10.4 0a5.2 5.2 0 1 0 -10.4 0zM6.8 15.3a5.2 5.2 0 1 0 10.4 0a5.2 5.2 0 1 0 -10.4 0z', 'M12 1.2v2.3M12 20.5v2.3');
export const SvgIcDeviceConnectivity = vectorPicture('#1FA99B', 'M10.2 9a1.8 1.8 0 1 0 3.6 0a1.8 1.8 0 1 0 -3.6 0z', 'M12 10.8v10.7M8.5 21.5h7M8.2 12.6a5.2 5.2 0 0 1 0-7.2M15.8 5.4a5.2 5.2 0 0 1 0 7.2M5.2 15.4a9.2 9.2 0 0 1 0-12.8M18.8 2.6a9.2 9.2 0 0 1 0 12.8');
export const SvgIcCameraMonitor = vectorPicture('#027BDE', 'M4.5 6h9a2 2 0 0 1 2 2v8a2 2 0 0 1 -2 2h-9a2 2 0 0 1 -2 -2v-8a2 2 0 0 1 2 -2zM15.5 10.5 21.5 7v10l-6-3.5z', 'M6 9.5h2.5');
export const SvgIcHighPrecisionDeviceMonitor = vectorPicture('#7668E2', 'M5 3.5h14a2.5 2.5 0 0 1 2.5 2.5v12a2.5 2.5 0 0 1 -2.5 2.5h-14a2.5 2.5 0 0 1 -2.5 -2.5v-12a2.5 2.5 0 0 1 2.5 -2.5z', 'M5.5 12.5h3l2.3-5 3 9.5 2-4.5h2.7');
export const SvgIcUtilizeHours = vectorPicture('#E09A00', 'M2.5 12a9.5 9.5 0 1 0 19 0a9.5 9.5 0 1 0 -19 0z', 'M12 6.5V12l3.8 2.3');
/**
 * The arc takes the long way round from x 4.6 to x 19.4, and `z` closes it with a straight line at
 * y 18.8.
 */
export const SvgIcSystemEfficiency = vectorPicture('#4FA824', 'M4.6 18.8a9.5 9.5 0 1 1 14.8 0z', 'M12 14.2l3.8-4.8M6.6 13h.01M12 7.2h.01M17.4 13h.01');
export const SvgIcSettleIncome = vectorPicture('#E09A00', 'M2.5 12a9.5 9.5 0 1 0 19 0a9.5 9.5 0 1 0 -19 0z', 'M8.3 7 12 11.7 15.7 7M12 11.7V17.5M8.8 12h6.4M8.8 14.7h6.4');
export const SvgIcSettlement = vectorPicture('#7668E2', 'M6 2.5h8l4.8 4.8V20a1.5 1.5 0 0 1-1.5 1.5H6A1.5 1.5 0 0 1 4.5 20V4A1.5 1.5 0 0 1 6 2.5z', 'M14 2.5v4.8h4.8M8 11h8M8 14.5h8M8 18h5');
export const SvgIcIncomeStatement = vectorPicture('#1FA99B', '', 'M3 3v16a2 2 0 0 0 2 2h16M7 15.5l4-5 3.5 3L20 6.5M15.8 6H20.5v4.5');
