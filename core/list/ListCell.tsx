/** On the phone a covered screen keeps its layout, so the list's own cell will do. */
export const ListCell = undefined;
