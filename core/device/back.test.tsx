import { router, Stack } from 'expo-router';
import { act, renderRouter } from 'expo-router/testing-library';
import { useState } from 'react';
import { DeviceEventEmitter } from 'react-native';

import { isDialogInFront, usePanel } from './back';

const pressBack = () => act(() => DeviceEventEmitter.emit('hardwareBackPress'));

test('back closes a panel, but leaves the page while its write is out, and the screen that it has opened', () => {
  let setBusy: (isBusy: boolean) => void;
  function Page() {
    const [isOpen, setOpen] = useState(true);
    const [isBusy, set] = useState(false);
    setBusy = set;
    usePanel(isOpen, isBusy ? undefined : () => setOpen(false));
    return null;
  }
  const at = renderRouter({ _layout: () => <Stack />, index: () => null, Page, List: () => null });
  const openPage = () => act(() => router.push('/Page'));

  openPage();
  act(() => router.push('/List'));
  pressBack();
  expect(at.getPathname()).toBe('/Page');
  expect(isDialogInFront()).toBe(true);
  pressBack();
  expect(at.getPathname()).toBe('/Page');
  expect(isDialogInFront()).toBe(false);
  pressBack();
  expect(at.getPathname()).toBe('/');

  openPage();
  act(() => setBusy(true));
  pressBack();
  expect(at.getPathname()).toBe('/');
  expect(isDialogInFront()).toBe(false);
});
