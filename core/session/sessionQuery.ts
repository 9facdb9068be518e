import { notifyManager, queryOptions, type Query } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import { MicroApiError } from '~/core/errors/errors';
import { isAnyFormEdited } from '~/core/form/openForms';
import { queryClient } from '~/core/query/queryClient';
import { createQueryStorage } from '~/core/query/storedQuery';

import { extractSession, SessionRecord, type SessionData } from './endpoints';

const queryKey = ['session'];

const startedAt = Date.now();

const storage = createQueryStorage(data => SessionRecord.nullable().parse(data));

/** Whom the server takes the session cookies for; null when nobody. */
export async function readSession(signal?: AbortSignal): Promise<SessionData | null> {
  try {
    return await call(extractSession, undefined, { signal });
  } catch (error) {
    if (error instanceof MicroApiError && error.isSessionInvalidError) return null;
    throw error;
  }
}

export const readKnownSession = () => queryClient.getQueryData<SessionData | null>(queryKey);

let lastUserNo: string | undefined;

/** What was cached for one user must not reach the next. The same user finds it again after a sign-out. */
function dropOthersData(session: SessionData | null) {
  lastUserNo = readKnownSession()?.userNo ?? lastUserNo;
  if (!session || !lastUserNo || session.userNo === lastUserNo) return;
  queryClient.removeQueries({ predicate: query => query.queryKey[0] !== queryKey[0] });
}

export const querySessionData = queryOptions({
  queryKey,
  async queryFn({ signal }) {
    const session = await readSession(signal);
    // Read again by itself, it must not close the screen under somebody who is typing.
    const known = readKnownSession();
    if (!session && known && isAnyFormEdited()) return known;
    dropOthersData(session);
    return session;
  },
  persister: storage.persister,
  gcTime: Infinity,
  /** A session is good until its own end, but one from before this start is read again at once. */
  staleTime({ state: { data, dataUpdatedAt } }: Query<SessionData | null>) {
    if (!data) return Infinity;
    return dataUpdatedAt < startedAt ? 0 : Math.max(0, data.expiration - dataUpdatedAt);
  },
});

/** Takes the place of what the cache holds or is just reading. Done when the screens know it too. */
export async function setSession(session: SessionData | null) {
  dropOthersData(session);
  void queryClient.cancelQueries({ queryKey });
  queryClient.setQueryData(queryKey, session);
  void storage.save(queryKey);
  await new Promise<void>(resolve => notifyManager.schedule(resolve));
}
