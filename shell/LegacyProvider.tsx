import type { ReactNode } from 'react';
import { Provider } from 'react-redux';

import { PickDateTimeProvider } from '~/core/date/PickDateTimeProvider';
import { AuthSelector } from '~/core/login/auth';
import { NotificationUtils } from '~/core/notice/NotificationUtils';
import { OverlayHost } from '~/core/state/Overlay';
import { useReaction } from '~/core/store/hooks';
import { withPersistGate } from '~/core/store/withPersistGate';
import { ActionSheetHost } from '~/core/ui/ActionSheetHost';
import { StatProvider } from '~/services/usage/StatProvider';

import legacyStore from './legacyStore';
import { emptyRequestCache } from './requestCache';

/** What legacy screens need around them. Nothing shows, and nothing redirects, before their stored state is back. */
export const LegacyProvider = withPersistGate(
  ({ children }: { children: ReactNode }) => (
    <Provider store={legacyStore}>
      <OverlayHost>
        <PickDateTimeProvider>
          <StatProvider>{children}</StatProvider>
        </PickDateTimeProvider>
        {NotificationUtils.globalCenter}
        <ActionSheetHost />
      </OverlayHost>
      <AppConfig />
    </Provider>
  ),
  legacyStore.persistor,
);

function AppConfig() {
  useReaction(AuthSelector.isLogged, forgetReplies);
  return null;
}

function forgetReplies(isLogged: boolean) {
  if (!isLogged) emptyRequestCache();
}
