import type { ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { ScrollView } from '~/core/chart/ScrollView';
import { Fallback, FallbackResponse } from '~/core/ui/Fallback';
import { styledView } from '~/core/ui/styled';

export const Panel = styledView('gap-3 rounded-lg bg-background p-3');

/** Around what scrolls; an empty or failed state inside it fills the screen. */
function usePageInsets() {
  const { bottom } = useSafeAreaInsets();
  return { flexGrow: 1, padding: 12, paddingBottom: bottom + 12 };
}

const Gap = () => <View className="h-3" />;

/** The spacing of a virtual list of cards under a header. */
export const useListLayout = () => ({
  contentContainerStyle: usePageInsets(),
  ListHeaderComponentStyle: { paddingBottom: 12 },
  ItemSeparatorComponent: Gap,
});

export function Page({ className = '', children }: { className?: string; children: ReactNode }) {
  return (
    <ScrollView className={className} contentContainerStyle={[usePageInsets(), { gap: 12 }]}>
      {children}
    </ScrollView>
  );
}

export const Empty = ({ children }: { children: string }) => (
  <Fallback>
    <FallbackResponse description={children} />
  </Fallback>
);
