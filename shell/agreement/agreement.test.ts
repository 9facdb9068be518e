import AsyncStorage from '@react-native-async-storage/async-storage';
import { configureStore } from '@reduxjs/toolkit';

import type { AppDispatch, RootState } from '~/core/store/AppStore';

import { AgreementSelector, agreementModule, AgreementSignedStatus, dropSigned, signAgreement } from './slice';

const { unsigned, signed, expired } = AgreementSignedStatus;
const { reducer, persist } = agreementModule;

const reply = (body: unknown) => ({
  ok: true,
  status: 200,
  headers: new Headers(),
  text: async () => JSON.stringify(body),
  json: async () => body,
});

function storeWith(agreement: object) {
  const store = configureStore({ reducer: { agreement: reducer }, preloadedState: { agreement } });
  const state = () => store.getState() as RootState;
  return { dispatch: store.dispatch as AppDispatch, state, status: () => AgreementSelector.signedStatus(state()) };
}

const may = (day: number) => new Date(2024, 4, day).getTime();

test.each([
  ['no consent', null, { version: 3 }, unsigned],
  ['the same version, once as a number', { version: '3', date: may(1) }, { version: 3 }, signed],
  ['an older version', { version: '3', date: may(1) }, { version: 4 }, expired],
  ['a document without a version', { version: '3', date: may(1) }, { effectiveDate: '2024-05-02' }, signed],
  ['no document yet', { version: null, date: may(1) }, undefined, signed],
  ['of unknown version, before the change', { version: null, date: may(1) }, { version: 4, effectiveDate: '2024-05-02 00:00:00' }, expired],
  ['of unknown version, after the change', { version: null, date: may(3) }, { version: 4, effectiveDate: may(2) }, signed],
  ['of unknown version, and of a change without a date', { version: null, date: may(1) }, { version: 4 }, signed],
])('consent: %s', (_, consent, lastMeta, status) => {
  expect(storeWith({ signed: consent, lastMeta }).status()).toBe(status);
});

describe('signing', () => {
  const fetching = jest.spyOn(globalThis, 'fetch');

  test('takes a version that was published since the start, and stays signed', async () => {
    const { dispatch, state, status } = storeWith({ signed: null, lastMeta: { version: 3 } });
    fetching.mockResolvedValueOnce(reply({ version: 4 }) as never);
    const done = dispatch(signAgreement());
    expect(status()).toBe(signed);
    await done;
    expect(state().agreement.signed?.version).toBe('4');
    expect(status()).toBe(signed);
  });

  test('counts without a network, and not after it was withdrawn', async () => {
    const { dispatch, status } = storeWith({ signed: null });
    fetching.mockRejectedValueOnce(new TypeError('Network request failed'));
    await dispatch(signAgreement());
    expect(status()).toBe(signed);

    fetching.mockResolvedValueOnce(reply({ version: 4 }) as never);
    const late = dispatch(signAgreement());
    dispatch(dropSigned());
    await late;
    expect(status()).toBe(unsigned);
  });
});

test('the consent of an earlier release is taken over once', async () => {
  await AsyncStorage.setItem('@@sign_agreement_version', '2');
  expect(await persist?.getOlderState?.()).toBeUndefined();
  expect(await AsyncStorage.getItem('@@sign_agreement_version')).toBe('2');
  await AsyncStorage.setItem('@@sign_agreement_date', '1714521600000');
  expect(await persist?.getOlderState?.()).toEqual({ signed: { version: '2', date: 1714521600000 } });
  expect(await AsyncStorage.getAllKeys()).toEqual([]);
});
