import { Redirect } from 'expo-router';
import { ExperimentalFeatures, useFeatureFlags } from '~/core/session/featureFlags';
import { Waiting } from './Waiting';

/** Sends the user to the home that the organisation's flags choose. */
export function IndexPage() {
  const flags = useFeatureFlags();
  if (!flags) return <Waiting />;
  return <Redirect href={flags.includes(ExperimentalFeatures.NewApp) ? '/(app)/(new)' : '/(app)/(legacy)'} />;
}
