import { router } from 'expo-router';
import type { NativeStackNavigationOptions } from 'expo-router/native-stack';
import { HeaderBackButton } from 'expo-router/react-navigation';
import type { ComponentProps } from 'react';
import { Platform, View } from 'react-native';

import { useWayBack } from '~/core/device/secondTap';
import { appThemeOverrides } from '~/core/kit/theme';

import { goBack } from './navigation';

/** A browser's header would draw a long title over the buttons beside it. */
const titleGivesWay = Platform.OS === 'web' && {
  headerLeftContainerStyle: { minWidth: 'max-content' } as object,
  headerTitleContainerStyle: { flexShrink: 1, minWidth: 0 },
  headerRightContainerStyle: { minWidth: 'max-content' } as object,
};

/** White on the brand colour, as every header of the app. */
export const solidHeader = {
  headerTintColor: 'white',
  headerTitleAlign: 'center' as const,
  ...titleGivesWay,
  headerStyle: { backgroundColor: appThemeOverrides.color_navigation_header },
};

export const defaultSolidHeaderStackOptions: NativeStackNavigationOptions = {
  ...solidHeader,
  headerBackButtonDisplayMode: 'minimal',
};

/** Puts a back button that a nested stack's first screen draws itself where the stack's own would be. */
export const nestedStackBackButtonStyle = { marginLeft: -16 };

type BackButtonProps = ComponentProps<typeof HeaderBackButton> & { onBack?: () => void };

const BackArrow = ({ onBack = goBack, ...props }: BackButtonProps) => (
  <View ref={useWayBack()}>
    <HeaderBackButton {...props} href={undefined} displayMode="minimal" accessibilityLabel="返回" onPress={onBack} />
  </View>
);

/** For headers that draw no way back of their own: those of tabs, and of a screen opened by its address. They call it as a plain function. */
export const BackButton = (props: BackButtonProps) => <BackArrow {...props} />;

/** Only while there is something to go back to. */
export const backButtonIfAny = (props: ComponentProps<typeof HeaderBackButton>) => (router.canGoBack() ? <BackButton {...props} /> : null);

/** None where the stack draws its own well: on the phone, above another screen. In the browser that one has an English name. */
export const stackBackButton = (canGoBack: boolean) => (Platform.OS === 'web' || !canGoBack ? BackButton : undefined);
