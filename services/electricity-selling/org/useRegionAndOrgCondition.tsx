import { useMemo, useReducer } from 'react';
import { all, call } from 'typed-redux-saga';

import { Picker } from '~/core/form/Picker';
import { usePickList } from '~/core/pick/usePickList';
import { useAppSelector } from '~/core/store/hooks';

import { initializeOrg, initializeRegion, initializeUserInfo, SDAuthorizeSelector, SDOrgSelector, SDRegionSelector } from '../slice';
import type { SellingRole } from '../state/profile';
import { available, type Condition, type Tables } from './available';
import { ConditionRow } from './ConditionRow';

/** For `withInitialize` around a screen that filters. */
export function* initializeRegionAndOrg() {
  const outcomes = yield* all([call(initializeRegion), call(initializeOrg), call(initializeUserInfo)]);
  return !outcomes.includes(false);
}

interface Level {
  entry: keyof Condition;
  title: string;
  offers: (tables: Tables, condition: Condition) => readonly { id: string | number; name?: string }[];
  /** Everybody unless given. */
  roles?: readonly SellingRole[];
}

const LEVELS: readonly Level[] = [
  { entry: 'city', title: '市', offers: available.cities },
  { entry: 'district', title: '区/县', offers: available.districts },
  { entry: 'org', title: '团队', offers: available.orgs, roles: ['staff'] },
  { entry: 'salesman', title: '业务员', offers: available.salesmen, roles: ['staff', 'salesman'] },
  { entry: 'company', title: '企业', offers: available.companies },
];

const ALL = { id: '@all', name: '所有' };

/** Narrows companies by five levels. A choice stays until the user changes it, also when the others no longer fit it. */
export function useRegionAndOrgCondition() {
  const tree = useAppSelector(SDOrgSelector.sdOrg);
  const regions = useAppSelector(SDRegionSelector.region);
  const { type: role } = useAppSelector(SDAuthorizeSelector.authorize);
  const pickList = usePickList();
  const [state, change] = useReducer((known: Condition, changes: Condition) => ({ ...known, ...changes }), {});

  const { city, district, org, salesman } = state;
  const companies = useMemo(
    () => available.companies({ org: tree, region: regions }, { city, district, org, salesman }),
    [tree, regions, city, district, org, salesman],
  );

  const pick = ({ entry, offers }: Level) =>
    pickList({
      data: [ALL, ...offers({ org: tree, region: regions }, state)],
      selected: state[entry] && [String(state[entry].id)],
      onFinish: ([picked]) => change({ [entry]: picked?.id === ALL.id ? undefined : picked }),
    });

  const rows = LEVELS.filter(({ roles }) => !roles || (role && roles.includes(role))).map(level => (
    <ConditionRow key={level.entry} title={level.title}>
      <Picker value={state[level.entry]?.name} placeHolder="全部" numberOfLines={1} onPress={() => pick(level)} />
    </ConditionRow>
  ));

  return { state, change, companies, rows };
}
