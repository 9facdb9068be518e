import { useQuery } from '@tanstack/react-query';
import { createContext, use, type ReactNode } from 'react';

import { microApi } from '~/core/api/clients';
import { setErrorNotified } from '~/core/errors/errorWording';
import { isAnyFormEdited } from '~/core/form/openForms';
import { Messager } from '~/core/kit/Messager';
import { getLoginToken } from '~/core/login/loginToken';
import { SignedInUserNo } from '~/core/login/SignedInUser';

import { endLogin } from './endLogin';
import type { SessionData } from './endpoints';
import { querySessionData } from './sessionQuery';

export type { SessionData };

// The client tells only of refusals that concern the present login.
microApi.addErrorListener((error, { background }) => {
  if (!error.isSessionInvalidError) return;
  // Whoever is typing finds out when he saves, and has then no more to type.
  if (background && isAnyFormEdited()) return;
  // People would else wonder why they are to sign in.
  if (getLoginToken()) Messager.warn('登录已失效，请重新登录');
  setErrorNotified(error);
  endLogin();
});

const SessionContext = createContext<SessionData | null>(null);

/** Who is signed in, or null. */
export const useSession = () => use(SessionContext);

interface SessionProviderProps {
  children?: ReactNode;
  /** Shows until it is known who is signed in. */
  waiting?: ReactNode;
}

/** If it can't be found out who is signed in, nobody is. */
export function SessionProvider({ children, waiting = null }: SessionProviderProps) {
  const { data = null, isPending } = useQuery({ ...querySessionData, retryOnMount: false });
  return isPending ? (
    waiting
  ) : (
    <SessionContext value={data}>
      <SignedInUserNo value={data?.userNo}>{children}</SignedInUserNo>
    </SessionContext>
  );
}

export function assertSessionValid(session: SessionData | null | undefined): asserts session is SessionData {
  if (!session) throw new Error('Unauthorized');
}
