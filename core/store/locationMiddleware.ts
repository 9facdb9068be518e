/*
 * Keeps the last reported position and thins out the reports on their way to the reducer. Distance
 * is measured from the position in the state, not from a report that is held back. All other
 * actions pass straight on.
 */
import { createSlice, type Middleware, type PayloadAction, type UnknownAction } from '@reduxjs/toolkit';

import { calculateLineDistance, type Coordinate } from '~/core/device/coordinate';

const location = createSlice({
  name: 'location',
  initialState: {} as { current?: Coordinate },
  reducers: {
    reportCurrentLocation(state, { payload: { latitude, longitude } }: PayloadAction<Coordinate>) {
      state.current = { latitude, longitude };
    },
  },
});

export const { reportCurrentLocation } = location.actions;

declare module '~/core/store/AppStore' {
  interface RootState {
    locaton: ReturnType<typeof location.reducer>;
  }
}

const PAUSE = 3000;
const FAR = 10;

/** Lets one position through per pause, the latest, or at once when the user has moved far. */
export const locationMiddleware: Middleware =
  ({ getState }) =>
  next => {
    let pause: ReturnType<typeof setTimeout> | undefined;
    let held: UnknownAction | undefined;

    const forward = (report: UnknownAction) => {
      pause = setTimeout(endPause, PAUSE);
      return next(report);
    };
    // Reports nearby at 0, 1000 and 2000 ms: the first passes at once, the second is overwritten,
    // the third passes at 3000 and starts another pause.
    const endPause = () => {
      const report = held;
      pause = held = undefined;
      if (report) forward(report);
    };

    return action => {
      if (!reportCurrentLocation.match(action)) return next(action);
      if (calculateLineDistance(action.payload, getState().locaton.current) > FAR) {
        // Otherwise the timer could later forward an older held position over this newer one.
        clearTimeout(pause);
        pause = held = undefined;
        return next(action);
      }
      if (!pause) return forward(action);
      held = action;
      return action;
    };
  };

export default location.reducer;
