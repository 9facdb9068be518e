import { multicastChannel } from 'redux-saga';

export const TASK_CHANGE = 'TaskChange';

/** Tells an open list that a ticket has been saved or sent. */
export const notifyListChangeChannel = multicastChannel<{ type: typeof TASK_CHANGE }>();
