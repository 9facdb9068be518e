import { useEffect, useMemo } from 'react';
import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { formBody } from '~/core/api/formBody';
import { Label } from '~/core/api/replyParts';
import { usableList } from '~/core/api/takes';
import { AuthSelector } from '~/core/login/auth';
import { fetchCodes, useDictCode, type DictCodeRecord } from '~/core/pick/dictCodes';
import { loadList } from '~/core/pick/loadList';
import { useRequest } from '~/core/query/useRequest';
import type { AppDispatch, RootState } from '~/core/store/AppStore';
import { useAppSelector } from '~/core/store/hooks';

/** An organisation that records of safe production belong to, by its number. */
export interface Unit {
  value: string;
  name: string;
}

export interface DefaultUnit {
  factoryId: string;
  factoryName: string;
}

const UNIT_CODES = 'AQSC_DWPZ';
const PROVIDER = '03';
const ALL: Unit = { value: '', name: '全部' };
const NONE: readonly Unit[] = [];

const getOrgList = endpoint({
  name: 'safe-production-units',
  via: 'olderMicro',
  path: 'ptm-microservice-business/ptm/common/getOrgList',
  send: (showAll: boolean) => ({ body: formBody({ is_show_all: showAll }) }),
  take: usableList(z.object({ org_no: Label, org_name: Label }).transform(org => ({ value: org.org_no, name: org.org_name }))),
});

/** The units of the standard service, none while they load or after a failure, and how their load stands. */
export function useOrgList(showAll = true) {
  const request = useRequest(getOrgList, showAll);
  return [request.data ?? NONE, request] as const;
}

/** For a pick list that opens before they are there. */
export const fetchOrgList = (showAll = true) => loadList(getOrgList, showAll);

const ownNoOf = (state: RootState) => AuthSelector.user(state)?.subBuroNo;

function unitsAmong(codes: readonly DictCodeRecord[] | undefined, ownNo: string | undefined, showAll: boolean): readonly Unit[] {
  const own = codes?.find(({ value }) => value === ownNo);
  if (!codes || !own) return NONE;
  if (own.content2 !== PROVIDER) return [own];
  return [...(showAll ? [ALL] : []), ...codes.filter(({ content1 }) => content1 === ownNo)];
}

/** The units that the user may act for, whether they are loading, and a function that loads them again. */
export function useSafeProductionFactory(showAll = false) {
  const ownNo = useAppSelector(ownNoOf);
  const [codes, isLoading, load] = useDictCode(UNIT_CODES);
  const units = useMemo(() => unitsAmong(codes, ownNo, showAll), [codes, ownNo, showAll]);
  return [units, isLoading, load] as const;
}

/** The same for a pick list that opens before they are there. */
export const fetchOwnUnits =
  (showAll = false) =>
  async (dispatch: AppDispatch, getState: () => RootState) =>
    unitsAmong(await dispatch(fetchCodes(UNIT_CODES)), ownNoOf(getState()), showAll);

/** The first of the user's units, for a new record. Each screen that opens asks for the units again. */
export function useSafeProductionInitFactory() {
  const [[first], , loadFactory] = useSafeProductionFactory();
  useEffect(loadFactory, [loadFactory]);
  const unit = useMemo((): DefaultUnit | undefined => first && { factoryId: first.value, factoryName: first.name }, [first]);
  return [unit, loadFactory] as const;
}
