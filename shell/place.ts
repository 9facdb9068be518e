// Only a browser opens the app at an address.
export const restorePlace = () => {};
export const keepPlace = (_path: string, _segments: string[]) => {};
