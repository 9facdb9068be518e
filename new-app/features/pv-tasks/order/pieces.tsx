import { Stack } from 'expo-router';
import { useMemo, type ReactNode } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { KeyboardToolbar } from '~/core/device/keyboard';
import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';
import { FormScrollView } from '~/core/kit/FormScrollView';
import { BottomSheet, BottomSheetContent, type BottomSheetProps } from '~/core/ui/BottomSheet';
import { Fallback, FallbackResponse, FallbackRetryButton } from '~/core/ui/Fallback';
import { HeaderButton } from '~/core/ui/HeaderButton';
import { Text } from '~/core/ui/Text';

import { useLastingSheet } from './useLastingSheet';

/** The buttons at the foot of a screen, under the reason why the last write failed. */
export function ActionBar({ failure, children }: { failure?: string; children: ReactNode }) {
  const { bottom } = useSafeAreaInsets();
  return (
    <View className="gap-2 border-t border-border bg-background px-4 pt-3" style={{ paddingBottom: bottom + 12 }}>
      {!!failure && (
        <Text role="alert" className="text-sm font-medium text-destructive">
          {failure}
        </Text>
      )}
      <View className="flex-row items-center gap-3">{children}</View>
    </View>
  );
}

interface Load {
  error: unknown;
  refetch: () => unknown;
}

/** In place of the buttons, when what they act on could not be loaded. */
export const RetryBar = ({ error, refetch }: Load) => (
  <ActionBar>
    <Text role="alert" className="flex-1 text-sm text-destructive">
      {getUserAccessibleErrorMessage(error) ?? '加载失败'}
    </Text>
    <FallbackRetryButton onPress={() => refetch()} />
  </ActionBar>
);

/** In place of a screen's content: the wait, or the failure. */
export const Unloaded = ({ error, refetch }: Load) => (
  <Fallback className="bg-background">
    <FallbackResponse isPending={!error} error={error} onRetry={refetch} />
  </Fallback>
);

/** Rows to fill in, above the bar of their buttons. */
export const FormPage = ({ bar, children }: { bar: ReactNode; children: ReactNode }) => (
  <View className="flex-1 bg-background">
    <FormScrollView bottomOffset={56} style={{ flex: 1 }}>
      {children}
    </FormScrollView>
    {bar}
    <KeyboardToolbar />
  </View>
);

/** A button in the screen's header, and the sheet that it opens. Without a text there is none. */
export function HeaderSheet({ button, snapPoints, children }: { button?: string } & Pick<BottomSheetProps, 'snapPoints' | 'children'>) {
  const { sheet, setIsOpen } = useLastingSheet();
  const header = useMemo(
    () => ({ headerRight: () => button && <HeaderButton onPress={() => setIsOpen(true)}>{button}</HeaderButton> }),
    [button, setIsOpen],
  );
  return (
    <BottomSheet {...sheet} snapPoints={snapPoints}>
      <Stack.Screen options={header} />
      <BottomSheetContent>{children}</BottomSheetContent>
    </BottomSheet>
  );
}
