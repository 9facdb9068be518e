import { type Href, Redirect } from 'expo-router';
import { useEffect } from 'react';

import { setHome } from '~/core/navigation/navigation';
import { ExperimentalFeatures, useFeatureFlags } from '~/core/session/featureFlags';

import { Waiting } from './Waiting';

/** The home that the flags of the user's organisation choose; undefined until they are known. */
function useHome(): Href | undefined {
  const flags = useFeatureFlags();
  return flags && (flags.includes(ExperimentalFeatures.NewApp) ? '/(app)/(new)' : '/(app)/(legacy)');
}

export function IndexPage() {
  const home = useHome();
  return home ? <Redirect href={home} /> : <Waiting />;
}

/** Lets screens that were opened by their address find back to the user's own home. */
export function HomeKeeper() {
  const home = useHome();
  useEffect(() => {
    if (home) setHome(home);
  }, [home]);
  return null;
}
