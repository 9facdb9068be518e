import { WiringPage } from '~/new-app/features/device-monitor/WiringPage';

import { SignedIn } from './PickOrganization';

/** The app keeps this tab hidden. */
export default () => (
  <SignedIn>
    <WiringPage />
  </SignedIn>
);
