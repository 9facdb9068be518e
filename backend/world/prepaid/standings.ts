/** How a tenant's account of electricity stands when the demo starts. */
export type Standing = 'paid' | 'low' | 'veryLow' | 'arrears' | 'held' | 'cutOff';

/** By the last two digits of a customer's number, then by the place of the feeder among its own. All others have paid. */
const standings: Record<string, Record<number, Standing>> = {
  '01': { 2: 'arrears', 5: 'low', 8: 'arrears' },
  '02': { 4: 'veryLow', 12: 'held' },
  '03': { 1: 'low', 14: 'arrears' },
  '04': { 7: 'low', 9: 'veryLow' },
  '06': { 3: 'arrears', 11: 'low' },
  '07': { 0: 'held', 15: 'veryLow' },
  '08': { 6: 'arrears', 13: 'low' },
  '09': { 16: 'cutOff' },
};

export const standingOf = (orgNo: string, place: number): Standing => standings[orgNo.slice(-2)]?.[place] ?? 'paid';
