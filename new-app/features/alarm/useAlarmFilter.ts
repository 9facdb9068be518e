/*
 * Holds what the user has chosen in the filter of an alarm list and turns it into a search for the
 * endpoints. The session leads to the user's own organisation, and accounts of type A also load
 * their principals; the chosen number is looked up among these. Until that organisation is known
 * `search` is undefined, and `awaited` is the query whose progress or failure the screen can show
 * instead.
 */
import { skipToken, useQuery } from '@tanstack/react-query';
import { useMemo, useState } from 'react';

import { queryOrg, queryPrincipalOrgs } from '~/core/people/queries';
import { useAccountType } from '~/core/people/useAuthority';
import { withSkip } from '~/core/query/queryClient';
import { useSession } from '~/core/session/Session';
import { idsOf, lacksItems, type FilterSection, type FilterValue } from '~/core/ui/filter/filter';
import { useChoiceQuery } from '~/core/ui/NoChoices';

import type { AlarmSearch } from './endpoints';
import { slightestFirst } from './levels';
import { queryAlarmEventTypes } from './queries';

const levels = slightestFirst.map(({ eventLevel, name }) => ({ id: String(eventLevel), name }));

/**
 * The ids are texts, so 'false' is still truthy and can be told from no choice at all.
 */
const statuses = [
  { id: 'false', name: '未确认' },
  { id: 'true', name: '已确认' },
];

export type AlarmFilter = ReturnType<typeof useAlarmFilter>;

/** The choices of a list of alarms, and the `search` that they make as soon as the organisation is known. */
export function useAlarmFilter(initial: FilterValue = {}) {
  // `initial` counts on the first render only; a later change has to go through `setValue`.
  const [value, setValue] = useState(initial);
  const session = useSession();
  const own = useQuery(withSkip(queryOrg)(session?.orgNo ?? skipToken));
  const hasPrincipals = useAccountType() === 'A';
  const principals = useQuery(withSkip(queryPrincipalOrgs)(hasPrincipals ? '*' : skipToken));
  const principalsQuery = useChoiceQuery(hasPrincipals ? principals : undefined);
  const modules = useQuery(queryAlarmEventTypes());
  const modulesQuery = useChoiceQuery(modules);

  const sections = useMemo(() => {
    const orgChoices = principals.data?.map(({ orgNo, orgName }) => ({ id: orgNo, name: orgName })) ?? [];
    const moduleChoices = modules.data?.map(({ appCode, appCodeName }) => ({ id: appCode, name: appCodeName })) ?? [];
    const all: FilterSection[] = [
      { key: 'principalOrgs', title: '用电企业', mode: 'single', searchable: true, data: orgChoices, query: principalsQuery },
      { key: 'appCodes', title: '业务模块', mode: 'single', searchable: true, data: moduleChoices, query: modulesQuery },
      { key: 'alarmLevel', title: '告警等级', mode: 'multi', data: levels },
      { key: 'processStatus', title: '确认状态', mode: 'single', data: statuses },
    ];
    // A section without choices stays while its query still owes them, so that a failed list can
    // be loaded again from its tab.
    return all.filter(section => section.data.length > 0 || lacksItems(section));
  }, [principals.data, principalsQuery, modules.data, modulesQuery]);

  const [enterprise] = idsOf(value.principalOrgs);
  const [appCode] = idsOf(value.appCodes);
  const [status] = idsOf(value.processStatus);
  // Drops empty ids only; a level '0' would stay, being a text.
  const alarmLevels = idsOf(value.alarmLevel).filter(Boolean);

  // A customer has no principals, but may be sent here with its own number.
  const isOwn = !enterprise || enterprise === session?.orgNo;
  // Undefined while the query is loading, and also when the chosen number is not among the
  // principals.
  const org = isOwn ? own.data : principals.data?.find(({ orgNo }) => orgNo === enterprise);
  // What is not chosen stays undefined and does not narrow the search. The status 'false' becomes
  // false, which asks for unconfirmed alarms only.
  const search: AlarmSearch | undefined = org && {
    orgNo: org.orgNo,
    orgType: org.orgType,
    appCode,
    alarmLevels: alarmLevels.length ? alarmLevels : undefined,
    isProcessed: status ? status === 'true' : undefined,
  };

  return {
    value,
    setValue,
    sections,
    search,
    emptyText: enterprise || appCode || status || alarmLevels.length ? '暂无数据，切换筛选条件重试' : '暂无数据',
    /** The query that is to tell the organisation, while there is no search. */
    awaited: search ? undefined : isOwn || !own.data ? own : principals,
  };
}
