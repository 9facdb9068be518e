/*
 * Exports the root layout and its error boundary; ScreenError is also imported because a re-export
 * makes no local name for the settings.
 */
import { ScreenError } from '~/shell/ScreenError';

export { RootLayout as default } from '~/shell/RootLayout';
export { ScreenError as ErrorBoundary } from '~/shell/ScreenError';
export const unstable_settings = { screenErrorBoundary: ScreenError };
