import { groupBy } from 'es-toolkit';

import { demoTable } from './demoTable';
import { equipment, fedFrom, type Equipment } from './equipment';
import { orgsUnder } from './organisations';

export interface MeteringPoint {
  readonly id: string;
  readonly name: string;
  readonly orgNo: string;
  /** The number of its account. */
  readonly customerId: string;
  /** All that passes this incoming bay, transformer or PV station is counted. */
  readonly device: Equipment;
  /** The feeders that are priced one by one; none at most points. */
  readonly splitInto: readonly Equipment[];
}

/** A customer's account with the grid (户号). */
export interface GridAccount {
  readonly id: string;
  /** The number on its bills. */
  readonly customerId: string;
  readonly orgNo: string;
  /** What its basic charge goes by. */
  readonly billedBy: 'capacity' | 'demand';
  /** The first counts all that the account pays for; the others are sub-meters behind it. */
  readonly points: readonly [MeteringPoint, ...MeteringPoint[]];
}

type PlannedPoint = Pick<MeteringPoint, 'name' | 'device'> & { isSplit?: boolean };
type PlannedAccount = [billedBy: GridAccount['billedBy'], main: PlannedPoint, ...subMeters: PlannedPoint[]];

/** It has not yet handed in its bills. */
const WITHOUT_ACCOUNT = '130010';
/** They let what hangs on their second transformer to a tenant. */
const WITH_TENANT = ['110010', '150010'];
/** Their roofs sell to the grid under a number of their own. */
const WITH_SOLAR_ACCOUNT = ['110003', '110009', '120003'];

function planFor(incoming: Equipment): PlannedAccount[] {
  const { orgNo } = incoming;
  const fed = fedFrom(incoming.id);
  const [first, second] = fed.filter(({ className }) => className === 'PowerTransformer');
  const solar = fed.find(({ className }) => className === 'EpowerSystem');
  const main = { name: '进线总表', device: incoming };
  if (orgNo === WITHOUT_ACCOUNT) return [];
  if (WITH_TENANT.includes(orgNo) && first && second) {
    return [
      ['capacity', main, { name: '1号变', device: first, isSplit: true }],
      ['demand', { name: '2号变', device: second }],
    ];
  }
  if (WITH_SOLAR_ACCOUNT.includes(orgNo) && solar) {
    return [
      ['capacity', main],
      ['capacity', { name: '光伏并网点', device: solar }],
    ];
  }
  return [['capacity', main]];
}

function openAccount([billedBy, main, ...subMeters]: PlannedAccount, at: number): GridAccount {
  const { orgNo } = main.device;
  const id = `${orgNo}${at + 1}`;
  const customerId = `32${orgNo}0${at + 1}`;
  const pointOf = ({ name, device, isSplit }: PlannedPoint): MeteringPoint => {
    const splitInto = isSplit ? fedFrom(device.id).filter(({ className }) => className === 'Bay') : [];
    return { id: `7${device.id}`, name, orgNo, customerId, device, splitInto };
  };
  return { id, customerId, orgNo, billedBy, points: [pointOf(main), ...subMeters.map(pointOf)] };
}

const accountsByOrg = demoTable(() => {
  const incomingBays = [...equipment().values()].filter(({ root }) => root);
  return groupBy(
    incomingBays.flatMap(bay => planFor(bay).map(openAccount)),
    ({ orgNo }) => orgNo,
  );
});

/** Of an organisation and all under it. */
export const gridAccountsUnder = (orgNo: string): GridAccount[] => orgsUnder(orgNo).flatMap(org => accountsByOrg()[org.orgNo] ?? []);

export const meteringPointsUnder = (orgNo: string): MeteringPoint[] => gridAccountsUnder(orgNo).flatMap(({ points }) => points);
