import { SessionProvider } from '~/core/session/Session';
import { WiringPage } from '~/new-app/features/device-monitor/WiringPage';

import { SignedIn } from './PickOrganization';

/** The app keeps this tab hidden. */
export default () => (
  <SignedIn>
    <SessionProvider>
      <WiringPage />
    </SessionProvider>
  </SignedIn>
);
