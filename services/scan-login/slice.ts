import { AuthRequest } from '~/core/api/legacy/AuthRequest';
import type { AppDispatch, RootState } from '~/core/store/AppStore';
import { createRequestState, type RequestAction, type RequestState } from '~/core/store/requestState';

export interface ScanLoginState {
  /** Of the code that was scanned last; the rest belongs to it. */
  codeId?: string;
  valid?: boolean;
  checkRequest: RequestState;
  authRequest: RequestState;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    scanLogin: ScanLoginState;
  }
}

interface ScanLoginAction extends RequestAction {
  id?: string;
  /** The reply. */
  record?: unknown;
}

const LOGIN_CODE_CHECK = 'LOGIN_CODE_CHECK';
const SSO_LOGIN = 'SSO_LOGIN';

const unused: ScanLoginState = { checkRequest: {}, authRequest: {} };

export function scanLoginReducer(state = unused, action: ScanLoginAction): ScanLoginState {
  const { type, id, isRequesting, record } = action;
  const isCurrent = id === state.codeId;
  if (type === SSO_LOGIN && isCurrent) return { ...state, authRequest: { ...state.authRequest, ...createRequestState(action) } };
  if (type !== LOGIN_CODE_CHECK) return state;
  if (!isCurrent) return isRequesting ? { ...unused, codeId: id, checkRequest: createRequestState(action) } : state;
  const checkRequest = { ...state.checkRequest, ...createRequestState(action) };
  return { ...state, checkRequest, ...(!isRequesting && { valid: String(record) === 'true' }) };
}

export const scanLoginModule = { namespace: 'scanLogin', reducer: scanLoginReducer, ofUser: false };

const ask = (operation: string, id: string) => new AuthRequest(operation, 'text').bodyAppend('qrcodeId', id);

/** Asks whether a code can still be used. */
export const loginCodeCheck = (id: string) => (dispatch: AppDispatch, getState: () => RootState) => {
  const { codeId, checkRequest } = getState().scanLogin;
  if (codeId === id && checkRequest.isRequesting) return undefined;
  return dispatch(ask('Inner_ValidateSSOQrcode', id).general({ type: LOGIN_CODE_CHECK, id }));
};

/** Signs the user in where the code is shown. */
export const ssoLogin = (id: string) => (dispatch: AppDispatch, getState: () => RootState) => {
  const { codeId, authRequest } = getState().scanLogin;
  if (codeId !== id || authRequest.isRequesting) return undefined;
  return dispatch(ask('Inner_GenerateSSOTicket', id).acting().general({ type: SSO_LOGIN, id }));
};
