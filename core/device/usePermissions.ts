import { useEffect, useRef, useState } from 'react';

import { logPromise } from '~/core/tools/basics';
import { useFunc } from '~/core/tools/reactHooks';

import { useAppState } from './appState';
import type { PermissionReason } from './permissions';
import {
  checkPermissions,
  isPermissionsGranted,
  promptRequestMultiplePermission,
  type PermissionGroups,
  type PermissionStates,
} from './promptRequestMultiplePermission';

/** Asks for permissions when a screen opens, and again with `mutate`. Until the first answer there is no `data`. */
export function usePermissions(groups: PermissionGroups, reason: PermissionReason) {
  const [data, setData] = useState<PermissionStates>();
  const [isValidating, setIsValidating] = useState(true);
  const isAsking = useRef(false);

  const mutate = useFunc(async () => {
    if (isAsking.current) return;
    isAsking.current = true;
    setIsValidating(true);
    // A system that can't be asked has granted nothing.
    setData(await promptRequestMultiplePermission(groups, reason).catch(() => ({})));
    setIsValidating(false);
    isAsking.current = false;
  });
  useEffect(() => void mutate(), [mutate]);

  // The user may have granted them in the settings meanwhile.
  useAppState(activity => {
    if (activity !== 'active' || isAsking.current || isPermissionsGranted(groups, data)) return;
    logPromise(checkPermissions(groups).then(setData));
  });
  return { data, mutate, isValidating };
}
