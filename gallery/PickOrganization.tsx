import { Stack } from 'expo-router';
import { Suspense, use, type ReactNode } from 'react';

import { Empty } from '~/core/kit/Empty';
import { solidHeader } from '~/core/navigation/headers';
import { PickOrganization } from '~/core/people/PickOrganization';
import { signIn } from '~/core/session/signIn';
import { LegacyProvider } from '~/shell/LegacyProvider';

let signedIn: Promise<unknown> | undefined;

function WhenSignedIn({ children }: { children: ReactNode }) {
  use((signedIn ??= signIn({ userName: 'demo', password: 'demo1234' })));
  return children;
}

/** For pages that need somebody who is signed in. */
export const SignedIn = ({ children }: { children: ReactNode }) => (
  <LegacyProvider>
    <Suspense fallback={<Empty loading />}>
      <WhenSignedIn>{children}</WhenSignedIn>
    </Suspense>
  </LegacyProvider>
);

export default function PickOrganizationRoute() {
  return (
    <SignedIn>
      <Stack.Screen options={solidHeader} />
      <PickOrganization />
    </SignedIn>
  );
}
