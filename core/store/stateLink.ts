import type { StoreEnhancer } from '@reduxjs/toolkit';

/** Lets readers of the root state find a slice under a second name. Reducers see the plain state. */
export const stateLink =
  (source: string, alias: string): StoreEnhancer =>
  createStore =>
  (reducer, preloaded) => {
    const store = createStore(reducer, preloaded);
    let plain: Record<string, unknown> | undefined;
    let linked: typeof plain;
    return {
      ...store,
      getState() {
        const state = store.getState() as typeof plain;
        if (state !== plain) [plain, linked] = [state, { ...state, [alias]: state?.[source] }];
        return linked as ReturnType<typeof store.getState>;
      },
    };
  };
