import { createAction, createReducer } from '@reduxjs/toolkit';

import type { ReduxModule, RootState } from '~/core/store/AppStore';
import { resetReducer } from '~/core/store/resetReducer';

import type { OrganizationNode } from './organizationKey';

interface OrgActiveState {
  current?: OrganizationNode;
  /** The latest first. */
  history: readonly OrganizationNode[];
}

declare module '~/core/store/AppStore' {
  interface RootState {
    orgActive: OrgActiveState;
  }
}

export const putActiveOrg = createAction<OrganizationNode>('PUT_ACTIVE_ORG');

const initialState: OrgActiveState = { history: [] };

const reducer = createReducer(initialState, builder =>
  builder.addCase(putActiveOrg, ({ history }, { payload: org }) => ({
    current: org,
    history: [org, ...history.filter(({ orgNo }) => orgNo !== org.orgNo)],
  })),
);

/** The organisations that the user picked to work on; the latest that suits a screen is what it shows. */
export const orgActiveModule: ReduxModule = { namespace: 'orgActive', reducer: resetReducer(reducer), ofUser: false };

type State = Pick<RootState, 'orgActive'>;

export const OrgActiveSelector = {
  root: ({ orgActive }: State) => orgActive,
  current: ({ orgActive }: State) => orgActive.current,
  history: ({ orgActive }: State) => orgActive.history,
};
