import type { ComponentType } from 'react';

import { ExperimentalFeatures, useFeatureEnabled } from '~/core/session/featureFlags';
import { Fallback, FallbackActivityIndicator } from '~/core/ui/Fallback';

/** Shows the page over the alarm service that the user's organisation works with. */
export function PageSwitch({ New, Legacy }: Record<'New' | 'Legacy', ComponentType>) {
  const isNew = useFeatureEnabled(ExperimentalFeatures.NewAlarm);
  if (isNew !== undefined) return isNew ? <New /> : <Legacy />;
  return (
    <Fallback>
      <FallbackActivityIndicator />
    </Fallback>
  );
}
