import { createReducer } from '@reduxjs/toolkit';
import { useCallback, useEffect } from 'react';
import { z } from 'zod';

import { queryOf } from '~/core/api/call';
import { endpoint } from '~/core/api/endpoint';
import { AsText, Label, OptionalText } from '~/core/api/replyParts';
import { usableList } from '~/core/api/takes';
import { queryClient } from '~/core/query/queryClient';
import type { AppDispatch, ReduxModule, RootState } from '~/core/store/AppStore';
import { AsyncSelectors, createAppAsyncThunk } from '~/core/store/asyncThunk';
import { useAppDispatch, useAppShallowEqualSelector } from '~/core/store/hooks';
import { byId } from '~/core/tools/byId';

/** One code of a server-side dictionary, with whatever else the server tells of it. */
const DictCodeRecord = z.looseObject({
  value: AsText,
  name: Label,
  /** What these two mean depends on the code type. */
  content1: OptionalText,
  content2: OptionalText,
});
export type DictCodeRecord = z.infer<typeof DictCodeRecord>;

const getDictCodes = endpoint({
  name: 'dict-codes',
  via: 'olderMicro',
  path: 'spm-common-microservice-business/code/list',
  send: (codeType: string) => ({ query: { codeType } }),
  take: usableList(DictCodeRecord),
});

declare module '~/core/store/AppStore' {
  interface RootState {
    /** By code type. */
    dictCode: Record<string, DictCodeRecord[] | undefined>;
  }
}

/** Whoever asks while the same dictionary is on its way shares the request. */
const ask = (codeType: string) => queryClient.fetchQuery({ ...queryOf(getDictCodes, codeType), gcTime: 0 });

/** Does nothing while the same dictionary is loading. */
export const loadCodes = createAppAsyncThunk('dictCode/load', ask, {
  condition: (codeType, { getState }) => !DictCodeSelectors.isLoadingCodes(getState(), codeType),
});

export const DictCodeSelectors = {
  codes: ({ dictCode }: RootState, codeType: string) => dictCode[codeType],
  isLoadingCodes: (state: RootState, codeType: string): boolean => AsyncSelectors.isActionPending(state, loadCodes, codeType),
};

/** Loads a dictionary, or waits for one that is loading, and gives its codes. */
export const fetchCodes = (codeType: string) => (dispatch: AppDispatch) => {
  void dispatch(loadCodes(codeType));
  return ask(codeType);
};

/** Dictionaries are loaded once per run of the app, whoever signs in. */
export const dictCodeModule: ReduxModule = {
  namespace: 'dictCode',
  ofUser: false,
  reducer: createReducer(byId() as RootState['dictCode'], builder =>
    builder.addCase(loadCodes.fulfilled, (state, { payload, meta }) => {
      state[meta.arg] = payload;
    }),
  ),
};

/** The codes of a type, whether they are loading, and a function that loads them again. */
export function useDictCode(codeType: string) {
  const dispatch = useAppDispatch();
  const [codes, isLoading] = useAppShallowEqualSelector(
    state => [DictCodeSelectors.codes(state, codeType), DictCodeSelectors.isLoadingCodes(state, codeType)] as const,
  );
  const reload = useCallback(() => void dispatch(loadCodes(codeType)), [dispatch, codeType]);
  useEffect(() => {
    if (!codes) reload();
  }, []); // oxlint-disable-line react/exhaustive-deps
  return [codes, isLoading, reload] as const;
}

/** The code that a record's value stands for, and all codes of the type. */
export function useDictCodeWithValue(codeType: string, value?: string | number | null) {
  const [codes] = useDictCode(codeType);
  return [codes?.find(code => code.value === String(value)), codes] as const;
}
