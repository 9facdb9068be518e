import { useSuspenseQuery } from '@tanstack/react-query';

import { queryOrg } from '~/core/people/queries';
import { OrgType } from '~/core/people/records';
import { assertSessionValid, useSession } from '~/core/session/Session';

/** A customer sees what is its own as a "user"; everybody else operates stations. */
export type Viewer = 'user' | 'station';

/** Suspends until the user's organisation is known. */
export function useViewer(): Viewer {
  const session = useSession();
  assertSessionValid(session);
  return useSuspenseQuery(queryOrg(session.orgNo)).data.orgType === OrgType.consumer ? 'user' : 'station';
}
