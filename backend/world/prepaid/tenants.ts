import { demoTable } from '../demoTable';
import { behind, type Consumer } from '../energy';
import { POWER, WATER, type EnergyKind } from '../energyKinds';
import { equipment, equipmentOf, type Equipment } from '../equipment';
import { feedersOf } from '../machines';
import { childOrgs, orgs, orgsUnder, OrgType, type Org, type User } from '../organisations';
import { standingOf, type Standing } from './standings';

/** Whoever rents what one feeder supplies, and pays for it in advance. */
export interface Tenant {
  /** That of the feeder. */
  readonly id: string;
  readonly name: string;
  readonly customer: Org;
  readonly feeder: Equipment;
  readonly standing: Standing;
  /** Electricity first; most have water too. */
  readonly accounts: Account[];
  /** Kept out of any cut-off. */
  isHeld: boolean;
}

export interface Account {
  readonly id: string;
  readonly name: string;
  readonly tenant: Tenant;
  readonly kind: EnergyKind;
  readonly consumer: Consumer;
}

function tenantsOfCustomer(customer: Org): Tenant[] {
  const feeders = feedersOf(customer.orgNo);
  const pipes = equipmentOf(customer.orgNo, 'WGHMeasuringPoint').filter(({ counts }) => counts === WATER);
  return feeders.map(({ bay, feeds }, place) => {
    const standing = standingOf(customer.orgNo, place);
    const tenant: Tenant = {
      id: String(bay.id),
      name: `${customer.abbreviation} ${bay.firstName ?? bay.name}`,
      customer,
      feeder: bay,
      standing,
      accounts: [],
      isHeld: standing === 'held',
    };
    const open = (kind: EnergyKind, consumer: Consumer) =>
      tenant.accounts.push({ id: `${bay.id}${kind.id}`, name: `${feeds}${kind.alias}费`, tenant, kind, consumer });
    open(POWER, behind(bay));
    const pipe = pipes[place % pipes.length];
    // The shares of one pipe differ, and stay below the whole.
    const share = ((0.6 + 0.1 * (place % 4)) * pipes.length) / feeders.length;
    if (pipe && feeds !== '充电桩') open(WATER, { draws: [{ source: pipe.id, share }] });
    return tenant;
  });
}

const byCustomer = demoTable(() => new Map<string, Tenant[]>());

function tenantsOf(customer: Org) {
  const tenants = byCustomer().get(customer.orgNo) ?? tenantsOfCustomer(customer);
  byCustomer().set(customer.orgNo, tenants);
  return tenants;
}

/** A park is a branch. A customer's own people run none. */
export const parksOf = ({ orgNo }: User) => orgsUnder(orgNo).filter(({ orgType }) => orgType === OrgType.branch);

export const parkNameOf = ({ abbreviation }: Org) => abbreviation.replace('分公司', '园区');

export const tenantsIn = (park: Org) => childOrgs(park.orgNo).flatMap(tenantsOf);

/** The head office's demo user pays for some of this customer's feeders. */
const payingFor: Record<string, string> = { demo: '110001' };
const PLACES_PAID_FOR = [0, 2, 5];

/** Those whose accounts a user sees and recharges. */
export function tenantsPaidBy({ userNo, orgNo }: User) {
  const org = orgs.get(payingFor[userNo] ?? orgNo);
  return org?.orgType === OrgType.consumer ? tenantsOf(org).filter((_, place) => PLACES_PAID_FOR.includes(place)) : [];
}

export const accountOf = ({ accounts }: Tenant, kind: EnergyKind) => accounts.find(account => account.kind === kind);

/** By the id of a feeder, the oldest of the meters that the archive relates to it. */
export function metersByFeeder() {
  const meters = [...equipment().values()].filter(({ className }) => className === 'COMMMETER');
  return new Map(meters.reverse().map(meter => [meter.watches, meter]));
}
