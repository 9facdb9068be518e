import { createAction, createReducer } from '@reduxjs/toolkit';

import { AuthSelector } from '~/core/login/auth';
import { registerServicePermissions } from '~/core/people/withAuthCheck';
import type { AppDispatch, ReduxModule, RootState } from '~/core/store/AppStore';

interface ServicesState {
  /** By user number: the keys that the user chose, the most important first. */
  mine: Readonly<Record<string, readonly string[] | undefined>>;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    services: ServicesState;
  }
}

/** The most services that a user can choose. */
export const MAX_MINE_SERVICE_NUM = 11;
export const SERVICE_DISPLAY_NUM_PER_LINE = 4;

type State = Pick<RootState, 'auth' | 'services'>;

export const selectMineState = ({ services }: State) => services.mine;

const userNoIn = (state: State) => (AuthSelector.isLogged(state) && AuthSelector.user(state)?.userNo) || undefined;

/** What the signed-in user chose; none before the first choice. */
export function selectOwnKeys(state: State) {
  const userNo = userNoIn(state);
  return userNo ? selectMineState(state)[userNo] : undefined;
}

const putMineServices = createAction<{ userNo: string; services: readonly string[] }>('services/set_mine_services');

function setMineServices(services: readonly string[], userNo: string): ReturnType<typeof putMineServices>;
/** For the signed-in user; without one, nothing is stored. */
function setMineServices(services: readonly string[]): (dispatch: AppDispatch, getState: () => State) => void;
function setMineServices(services: readonly string[], userNo?: string) {
  if (userNo) return putMineServices({ userNo, services });
  return (dispatch: AppDispatch, getState: () => State) => {
    const own = userNoIn(getState());
    if (own) dispatch(putMineServices({ userNo: own, services }));
  };
}

export const ServicesActions = { setMineServices };

const initialState: ServicesState = { mine: {} };

export const servicesReducer = createReducer(initialState, builder =>
  builder.addCase(putMineServices, (state, { payload: { userNo, services } }) => ({ mine: { ...state.mine, [userNo]: services } })),
);

/** Both generations keep their favourites here: whoever saves last replaces the user's whole list. */
export const servicesModule: ReduxModule = {
  namespace: 'services',
  ofUser: false,
  reducer: servicesReducer,
  persist: { key: 'services', version: 2, whitelist: ['mine'] },
};

// Screens ask by their service's key. The registry loads when the first one does.
registerServicePermissions(key => (require('./registry') as typeof import('./registry')).getServiceModule(key).permission);
