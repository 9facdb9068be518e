import { useRef } from 'react';

import { useReloadOnReturn } from '~/core/navigation/useReloadOnReturn';
import { useOrg } from '~/core/people/useOrg';
import { useInitialize } from '~/core/store/Initialize';
import { useChangeEffect } from '~/core/tools/reactHooks';

/** A list of the active organisation: loaded anew for another one or another `filter`, and refreshed when the user comes back to it. */
export function useListOfOrg<Entry>(load: (orgNo?: string) => Entry[] | Promise<Entry[]>, filter?: unknown) {
  const [org, pickOrg] = useOrg();
  const [list, { refresh, reset }] = useInitialize(() => load(org?.orgNo));
  useChangeEffect(reset, [org?.orgNo, filter]);

  // Back from the picker, either the organisation has changed or nothing has.
  const isPicking = useRef(false);
  useReloadOnReturn(() => {
    if (!isPicking.current) refresh();
    isPicking.current = false;
  });
  const pick = () => {
    isPicking.current = true;
    void pickOrg();
  };
  const pull = { loading: list.loading, error: list.data?.length ? list.error : undefined, onRefresh: () => refresh() };
  return { org, band: { name: org?.orgName, onPress: pick }, list, pull, refresh, reset };
}
