import { useEffect, useMemo, useState } from 'react';

import { Picker } from '~/core/form/Picker';
import { loadOrgMeasure, pollOrgMeasure } from '~/core/measure/loaders';
import { measureState, type LinkGroup, type OwnerPickerProps } from '~/core/measure/measureState';
import { STATE_TAG } from '~/core/measure/monitorMeasures';
import { useQuietPolling } from '~/core/measure/useQuietPolling';
import { useOrg } from '~/core/people/useOrg';
import { useAppDispatch, useAppSelector, useAppStore } from '~/core/store/hooks';
import { ORG_MEASURE } from '~/core/store/measure';
import type { Id } from '~/core/store/resource/archive';
import { loadOrgDcu } from '~/core/store/resource/meters';

/** Starts with an organisation that is known to have concentrators, and else with the user's usual one. */
function OrgPicker({ style, isPending, onValueChange }: OwnerPickerProps<string>) {
  const { getState } = useAppStore();
  const [filter, setFilter] = useState(() => {
    const { orgDcu } = getState().resource;
    return Object.values(orgDcu).some(ids => ids.length) ? ({ orgNo }: { orgNo: string }) => !!orgDcu[orgNo]?.length : undefined;
  });
  const [org, pick, , awaitedNo] = useOrg({ filter, filterOnPickable: false });
  if (filter && !org && !awaitedNo) setFilter(undefined);

  const id = org?.orgNo;
  useEffect(() => {
    if (id) onValueChange({ id });
  }, [id, onValueChange]);

  return (
    <Picker style={style} value={org?.orgName ?? ''} isPending={isPending} onPress={() => pick({ onPicked: () => setFilter(undefined) })} />
  );
}

const Body = measureState(OrgPicker);

function useLinkGroups(orgNo: string) {
  const ids = useAppSelector(({ resource }) => resource.orgDcu[orgNo]);
  const dcu = useAppSelector(({ resource }) => resource.dcu);
  const meter = useAppSelector(({ resource }) => resource.meter);
  const values = useAppSelector(({ measure }) => measure.dev);
  return useMemo(() => {
    const link = (id: Id, name?: string) => ({ id, name, state: values[id]?.[STATE_TAG]?.value });
    return ids?.map((key): LinkGroup => ({
      key,
      title: link(key, dcu[key]?.name),
      data: dcu[key]?.meters.map(id => link(id, meter[id]?.name)) ?? [],
    }));
  }, [ids, dcu, meter, values]);
}

/** Which concentrators and meters of an organisation communicate. */
export function MeasureStateList() {
  const dispatch = useAppDispatch();
  const [orgNo, setOrgNo] = useState('');
  const listLoad = useAppSelector(({ resource }) => resource.orgDcuLoad[orgNo]);
  const stateLoad = useAppSelector(({ measure }) => measure.orgMeasureLoad[orgNo]);

  // A list from an earlier run will do.
  const hasList = !!listLoad?.lastSuccessTime;
  const lacksStates = hasList && !stateLoad;
  useEffect(() => {
    if (lacksStates) void dispatch(loadOrgMeasure(orgNo));
  }, [dispatch, orgNo, lacksStates]);
  useQuietPolling({ subject: orgNo || undefined, activity: ORG_MEASURE, poll: no => dispatch(pollOrgMeasure(no)) });

  const request = (no: string, again: boolean) => {
    setOrgNo(no);
    return Promise.all([dispatch(loadOrgDcu(no)), again && hasList && dispatch(loadOrgMeasure(no))]);
  };
  return (
    <Body
      data={useLinkGroups(orgNo)}
      loading={listLoad?.isRequesting || stateLoad?.isRequesting}
      error={listLoad?.lastRequestFail || stateLoad?.lastRequestFail}
      isTold
      request={request}
    />
  );
}
