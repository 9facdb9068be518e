import { View } from 'react-native';

/** On the phone a covered screen keeps its layout, so the list's own parts will do. */
export const ListCell = View;
export const ListScroller = undefined;
