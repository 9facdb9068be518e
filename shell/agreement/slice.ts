import AsyncStorage from '@react-native-async-storage/async-storage';
import { createSelector, createSlice, type PayloadAction } from '@reduxjs/toolkit';
import dayjs from 'dayjs';
import { put, retry } from 'typed-redux-saga';
import { z } from 'zod';

import { call } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { plain } from '~/core/api/takes';
import { AGREEMENT_META_URL } from '~/core/config/config';
import type { AppDispatch, ReduxModule, RootState } from '~/core/store/AppStore';

const AgreementMeta = z.object({
  /** Of the agreements as they are published now. */
  version: z.union([z.number(), z.string()]).nullish(),
  /** Since when; counts only for a consent of unknown version. */
  effectiveDate: z.union([z.number(), z.string()]).nullish(),
});
type AgreementMeta = z.infer<typeof AgreementMeta>;

interface AgreementState {
  signed: { version: string | null; date: number } | null;
  /** As last fetched; none until one fetch has succeeded. */
  lastMeta?: AgreementMeta;
}

declare module '~/core/store/AppStore' {
  interface RootState {
    agreement: AgreementState;
  }
}

export enum AgreementSignedStatus {
  unsigned,
  signed,
  expired,
}

const versionOf = (meta?: AgreementMeta) => (meta?.version == null || meta.version === '' ? undefined : String(meta.version));

const { actions, reducer } = createSlice({
  name: 'agreement',
  initialState: { signed: null } as AgreementState,
  reducers: {
    /** The metadata that names the version comes along, so that no state in between holds only one of them. */
    _setAgreementSigned(state, { payload }: PayloadAction<{ version?: string; date?: number; meta?: AgreementMeta }>) {
      state.signed ??= { version: null, date: 0 };
      if (payload.version) state.signed.version = payload.version;
      if (payload.date) state.signed.date = payload.date;
      if (payload.meta) state.lastMeta = payload.meta;
    },
    _setLastMeta(state, { payload }: PayloadAction<AgreementMeta>) {
      state.lastMeta = payload;
    },
    dropSigned(state) {
      state.signed = null;
    },
  },
});

export const { dropSigned } = actions;

export const AgreementSelector = {
  signedStatus: createSelector(
    ({ agreement }: Pick<RootState, 'agreement'>) => agreement.signed,
    ({ agreement }: Pick<RootState, 'agreement'>) => agreement.lastMeta,
    (signed, meta) => {
      if (!signed) return AgreementSignedStatus.unsigned;
      const published = versionOf(meta);
      const outdated = signed.version
        ? published !== undefined && published !== signed.version
        : meta?.effectiveDate != null && signed.date < dayjs(meta.effectiveDate).valueOf();
      return outdated ? AgreementSignedStatus.expired : AgreementSignedStatus.signed;
    },
  ),
};

const agreementMeta = endpoint({
  name: 'agreement-meta',
  via: 'web',
  method: 'get',
  path: AGREEMENT_META_URL,
  take: plain(AgreementMeta),
});

export const getAgreementMeta = () => call(agreementMeta, undefined);

/** Records the user's consent; without a version, to what is published now. */
export const signAgreement = (version?: string) => async (dispatch: AppDispatch, getState: () => RootState) => {
  dispatch(actions._setAgreementSigned({ version: version ?? versionOf(getState().agreement.lastMeta), date: Date.now() }));
  if (version) return;
  const meta = await getAgreementMeta().catch(() => undefined);
  const published = versionOf(meta);
  // Whoever has withdrawn the consent meanwhile has not given a new one.
  if (published && getState().agreement.signed) dispatch(actions._setAgreementSigned({ version: published, meta }));
};

/** Without a network the metadata of an earlier start stays. */
export function* agreementSaga() {
  try {
    yield* put(actions._setLastMeta(yield* retry(3, 10_000, getAgreementMeta)));
  } catch {
    // The next start tries again.
  }
}

const OLD_VERSION = '@@sign_agreement_version';
const OLD_DATE = '@@sign_agreement_date';

/** The consent as earlier releases kept it. */
async function getOlderState() {
  const [version, date] = await Promise.all([AsyncStorage.getItem(OLD_VERSION), AsyncStorage.getItem(OLD_DATE)]);
  const time = Number.parseInt(date ?? '', 10);
  if (!time) return undefined;
  void AsyncStorage.multiRemove([OLD_VERSION, OLD_DATE]);
  return { signed: { version: version || null, date: time } };
}

export const agreementModule: ReduxModule = {
  namespace: 'agreement',
  ofUser: false,
  reducer,
  saga: agreementSaga,
  persist: { key: 'agreement', getOlderState },
};
