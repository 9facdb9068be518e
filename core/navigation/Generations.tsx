import { DefaultTheme, ThemeProvider, withLayoutContext } from 'expo-router';
import { createNativeStackNavigator } from 'expo-router/native-stack';
import type { NavigationAction, ParamListBase, Router, StackNavigationState } from 'expo-router/react-navigation';

import { appThemeOverrides } from '~/core/kit/theme';

import { GenerationKeeper } from './ownGeneration';

const Stack = withLayoutContext(createNativeStackNavigator().Navigator);

/** Every screen that draws no ground of its own stands on the same one. */
const theme = { ...DefaultTheme, colors: { ...DefaultTheme.colors, background: appThemeOverrides.fill_body } };

/**
 * The two generations as cards on one pile, so that crossing over and back keeps the stack that was left.
 * Expo's own stack takes no router of ours.
 */
export const Generations = () => (
  <ThemeProvider value={theme}>
    <Stack screenOptions={{ headerShown: false }} UNSTABLE_router={crossing} />
    <GenerationKeeper />
  </ThemeProvider>
);

/**
 * Opening a screen "above its first one" would put the other generation's home beneath it, and back would
 * lead there. Only a feature's own first screen belongs there.
 */
function crossing<Action extends NavigationAction>(own: Router<StackNavigationState<ParamListBase>, Action>): Partial<typeof own> {
  return { getStateForAction: (state, action, options) => own.getStateForAction(state, withoutHome(action), options) };
}

function withoutHome<Action extends NavigationAction>(action: Action): Action {
  const payload = action.payload as { params?: { initial?: boolean } } | undefined;
  if (payload?.params?.initial !== false) return action;
  return { ...action, payload: { ...payload, params: { ...payload.params, initial: true } } };
}
