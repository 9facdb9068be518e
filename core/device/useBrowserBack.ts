/** The phone has no such button: its back key goes through the navigator, where a screen can hold it back. */
export const onBrowserBack = (_waiting: { onBack: () => unknown; takes?: () => boolean; onLeft?: () => unknown }) => () => {};
export function useBrowserBack(_active: boolean, _onBack: () => void) {}
export const pressBrowserBack = () => false;
