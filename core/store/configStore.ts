import { combineReducers, configureStore, type Reducer, type UnknownAction } from '@reduxjs/toolkit';
import createSagaMiddleware, { multicastChannel } from 'redux-saga';
import { put, take } from 'typed-redux-saga';

import { notifyError } from '~/core/kit/errorNotice';

import apiMiddleware from './apiMiddleware';
import type { AppStore, ReduxModule, RootState, RunSaga } from './AppStore';
import { forgetFormerUser } from './forgetFormerUser';
import { locationMiddleware } from './locationMiddleware';
import { createPersistence, restorable } from './persistence';
import { stateLink } from './stateLink';

const staticActions = multicastChannel<UnknownAction>();

/** Reaches the store from code that holds no reference to it; dropped until the stored slices are back. */
export const staticDispatch = (action: UnknownAction) => staticActions.put(action);

function* staticActionWatcher() {
  while (true) yield* put(yield* take(staticActions, '*'));
}

let announceStore: (store: AppStore) => void;
const restoredStore = new Promise<AppStore>(resolve => {
  announceStore = resolve;
});

/** The store, as soon as its stored slices are back. */
export const getPersistStore = () => restoredStore;

/** Builds the store of these slices. Once the stored ones are back, their tasks start in the order of the list. */
export function configStore(modules: readonly ReduxModule[]): AppStore {
  const reducers = Object.fromEntries(modules.map(({ namespace, reducer }) => [namespace, reducer]));
  const rootReducer = combineReducers(reducers) as unknown as Reducer<RootState>;
  const sagaMiddleware = createSagaMiddleware({ onError: error => notifyError(error) });
  const { persistor, enhancer } = createPersistence(modules);

  const store = configureStore({
    reducer: restorable(forgetFormerUser(rootReducer, modules)),
    middleware: getDefault => getDefault({ serializableCheck: false }).concat(apiMiddleware, locationMiddleware, sagaMiddleware),
    enhancers: getDefault => getDefault({ autoBatch: false }).concat(stateLink('auth', 'login'), enhancer),
  });
  const appStore: AppStore = { ...store, runSaga: sagaMiddleware.run as RunSaga, persistor };

  persistor.subscribe(() => {
    for (const task of [staticActionWatcher, ...modules.flatMap(({ saga }) => saga ?? [])]) sagaMiddleware.run(task);
    announceStore(appStore);
  });
  return appStore;
}
