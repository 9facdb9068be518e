import { useEffect } from 'react';
import { Provider } from 'react-redux';

import { AuthSelector } from '~/core/login/auth';
import { signIn } from '~/core/session/signIn';
import { useAppSelector } from '~/core/store/hooks';
import { type Stat, StatContext } from '~/services/usage/useStat';
import legacyStore from '~/shell/legacyStore';
import { Home } from '~/tabs/preview/Preview';

const stat = { hintTargetModule() {} } as unknown as Stat;

function SignedInHome() {
  const isLogged = useAppSelector(AuthSelector.isLogged);
  useEffect(() => {
    if (!isLogged) void signIn({ userName: 'demo', password: 'demo1234' });
  }, [isLogged]);
  return isLogged && <Home />;
}

/** The home of somebody who may open everything. */
export default function BenchHome() {
  return (
    <Provider store={legacyStore}>
      <StatContext value={stat}>
        <SignedInHome />
      </StatContext>
    </Provider>
  );
}
