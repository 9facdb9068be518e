/*
 * Checks the registry as a whole against the record files, then the selectors that decide which
 * services a user sees. The first tests read the records folder and compare it with the lists and
 * the tree built from it. The others build a real store from the auth and services slices, sign a
 * user in with chosen permissions and read the selectors' results.
 */
import { readdirSync } from 'node:fs';
import { join } from 'node:path';

import { findUser } from '~/backend/world/organisations';
import { AuthActions, authReducer, type AuthUser } from '~/core/login/auth';
import { configStore } from '~/core/store/configStore';
import { hasRoute } from '~/core/testing/hasRoute';

import { getGroupModule, getGroupModuleOfServiceKey, getServiceModule, ModuleList, MoudleTree, ServiceModuleList } from './registry';
import type { AnyModule } from './serviceModule';
import { ServicesSelector } from './ServicesSelector';
import { ServicesActions, servicesModule } from './slice';

/**
 * Records without a permission add nothing here, and a permission shared by several records
 * appears several times.
 */
const everything = ModuleList.flatMap(({ permission }) => permission ?? []);

/** A store in which somebody is signed in who holds these permissions. */
function storeOf(permissions?: readonly string[], userNo = 'demo') {
  const store = configStore([{ namespace: 'auth', reducer: authReducer, ofUser: false }, servicesModule]);
  // Each permission becomes one appInfo entry with the permission as its AppCode. Signing in again
  // with another number switches the user within the same store.
  const signIn = (held: readonly string[], no = userNo) =>
    store.dispatch(
      AuthActions.loggedIn({
        loginToken: 'token',
        user: { ...findUser(no)!, UserId: '', subBuroNo: '', subBuroName: '' } as unknown as AuthUser,
        appInfo: held.map(AppCode => ({ AppCode, AppName: '', Remark: '' })),
      }),
    );
  // Leaving the argument out means nobody is signed in; an empty list would still sign the user
  // in, just without rights.
  if (permissions) signIn(permissions);
  const select = <T>(selector: (state: ReturnType<typeof store.getState>) => T) => selector(store.getState());
  return { store, signIn, select, mine: () => select(ServicesSelector.mineServices) };
}

const first = ['RepairReport', 'CheckIn', 'Patrol', 'Repair', 'Flaw', 'EnergyState', 'Monitor'];
/**
 * Sorting makes the comparisons independent of order, while duplicates still count. The map
 * creates a new array, so the registry's own lists are not reordered.
 */
const keysOf = (modules: readonly { key: string }[]) => modules.map(({ key }) => key).sort();
const permissionOf = (key: string) => getServiceModule(key).permission!;

describe('the registry', () => {
  it('holds every group and service, each in a section of its group', () => {
    // Every export in the folder counts as a record or a list of records, and flat joins the two
    // forms. A helper exported from there would therefore be taken for a record too.
    const written = readdirSync(join(__dirname, 'records')).flatMap(file => Object.values<AnyModule>(require(`./records/${file}`)).flat());
    expect(keysOf(ModuleList)).toEqual(keysOf(written));
    expect(new Set(keysOf(written)).size).toBe(written.length);
    // The last section of each group is the catch-all 其他. It is cut off here, so a service that
    // ended up in it fails the next comparison.
    const placed = MoudleTree.flatMap(({ sections }) => sections.slice(0, -1).flatMap(({ services }) => services));
    expect(keysOf(placed)).toEqual(keysOf(ServiceModuleList));
    expect(MoudleTree.every(({ sections }) => sections.at(-1)?.name === '其他')).toBe(true);
  });

  it('names only screens that exist, but for a service that nobody is offered', () => {
    // An href object counts by its pathname, a string href as it is, and otherwise the first
    // route: DailyDeviceElecReport gives DeviceElecReport.
    const targetOf = ({ href, route }: (typeof ModuleList)[number]) =>
      typeof href === 'object' ? href.pathname : (href ?? [route].flat()[0]);
    const dead = ModuleList.filter(module => targetOf(module) && !hasRoute(targetOf(module)!));
    expect(dead.map(({ key }) => key)).toEqual(['architectureUseRatio']);
  });

  it('finds a record by its key and kind', () => {
    expect(getGroupModuleOfServiceKey('Monitor').key).toBe('DistributionOps');
    expect(getGroupModuleOfServiceKey('CostManage').key).toBe('IndustrialPark');
    expect(() => getServiceModule('DistributionOps')).toThrow('No service module registered with key DistributionOps');
    expect(() => getGroupModule('Monitor')).toThrow('No group module registered with key Monitor');
  });
});

describe('the services that a user sees', () => {
  it('are those with a permission and a screen', () => {
    const { select } = storeOf(everything);
    const offered = keysOf(ServiceModuleList).filter(key => key !== 'architectureUseRatio');
    expect(keysOf(select(ServicesSelector.availableServiceList))).toEqual(offered);
    const shown = select(ServicesSelector.filteredModuleTree).flatMap(({ sections }) => sections.flatMap(({ services }) => services));
    expect(keysOf(shown)).toEqual(offered);
  });

  it('show in their group, also when the group itself is closed', () => {
    // One service is open in a closed group, and one group is open without any open service.
    // SafeProductionStandard appears as well because two of its services need no permission.
    const { select } = storeOf([permissionOf('TestPeriod'), getGroupModule('Iot').permission!]);
    const keys = (tree: typeof MoudleTree) => tree.map(({ key }) => key);
    expect(keys(select(ServicesSelector.filteredModuleTree))).toEqual(['DistributionOps', 'SafeProductionStandard']);
    expect(keys(select(ServicesSelector.availableModuleTree))).toEqual(['Iot']);
    for (const key of ['DistributionOps', 'Iot']) {
      expect(select(state => ServicesSelector.isGroupSubmoduleAvailable(state, key))).toBeUndefined();
    }
  });
});

describe('the own services', () => {
  // A missing choice yields the defaults, an empty one stays empty, and a stored one is filtered
  // but not topped up. At most eleven are shown: of the twelve stored, Archive is dropped.
  it.each([
    ['everything may be opened', everything, undefined, first],
    ['little may be opened', [permissionOf('Flaw')], undefined, ['Flaw', 'SafeProductionFirstKindTask', 'SafeProductionSecondKindTask']],
    ['nobody is signed in', undefined, undefined, ['SafeProductionFirstKindTask', 'SafeProductionSecondKindTask']],
    ['the user wants none', everything, [], []],
    [
      'too many are stored',
      everything,
      [...first, 'AlarmHistory', 'MeasureState', 'Wiring', 'DCU', 'Archive'],
      [...first, 'AlarmHistory', 'MeasureState', 'Wiring', 'DCU'],
    ],
    ['some are no services, or closed', [permissionOf('Flaw')], ['Hazard', 'Iot', 'Repair', 'Flaw'], ['Flaw']],
  ])('when %s', (_, permissions, stored, shown) => {
    const { store, mine } = storeOf(permissions);
    if (stored) store.dispatch(ServicesActions.setMineServices(stored));
    expect(mine()).toEqual(shown);
    // Two reads of an unchanged state have to return the same array, not just an equal one.
    expect(mine()).toBe(mine());
  });

  it("are each user's own, and outlast a sign-out", () => {
    const { store, signIn, mine } = storeOf(everything);
    store.dispatch(ServicesActions.setMineServices(['Flaw']));
    signIn(everything, 'demonew');
    expect(mine()).toEqual(first);
    store.dispatch(ServicesActions.setMineServices(['Wiring'], 'demonew'));
    store.dispatch(AuthActions.loggedOut());
    // Made while nobody is signed in, so this choice must not replace the one that demo stored.
    store.dispatch(ServicesActions.setMineServices(['DCU']));
    signIn(everything);
    expect(mine()).toEqual(['Flaw']);
  });
});
