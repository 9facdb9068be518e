// Only a browser opens the app at an address, and shows the next screen between two taps.
export const restorePlace = () => {};
export const keepPlace = (_path: string, _segments: string[]) => {};
export const keepDoubleTaps = () => {};
