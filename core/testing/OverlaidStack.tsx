import { stackLayout } from '~/core/navigation/layouts';
import { OverlayHost } from '~/core/state/Overlay';

const Stack = stackLayout({});

/** The `_layout` for tests of screens that show dialogs. */
export const OverlaidStack = () => (
  <OverlayHost>
    <Stack />
  </OverlayHost>
);
