import { pick } from 'es-toolkit';
import { useMemo } from 'react';

import { useHandedParams, useUnnormalizeParams } from '~/core/navigation/params';

/** What the opener handed over, and those texts of the address that `texts` names. Any of them may be missing. */
export function useRecordParams<Params extends object>(texts: readonly string[]) {
  const handed = useHandedParams<Params>();
  const all = useUnnormalizeParams();
  return useMemo(() => ({ ...handed, ...pick(all, texts) }) as Partial<Params>, [handed, all, texts]);
}
