import { OverlayHost } from '~/core/state/Overlay';

import { MessageCenter } from './MessageCenter';
import { ThemeProvider, type ThemeProviderProps } from './ThemeProvider';

export { ThemeContext, useTheme, useThemedStyles } from './ThemeProvider';

/** The root of the legacy controls: their theme, and above the screens the overlays and toasts. */
export function Provider({ theme, children }: ThemeProviderProps) {
  return (
    <ThemeProvider theme={theme}>
      <OverlayHost>{children}</OverlayHost>
      <MessageCenter />
    </ThemeProvider>
  );
}

Provider.Theme = ThemeProvider;
