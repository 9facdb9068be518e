import { router } from 'expo-router';
import { Tabs } from 'expo-router/js-tabs';

import { draw, settle } from '~/core/testing/draw';

import { useReloadOnReturn } from './useReloadOnReturn';

test('a list is not loaded twice where its tab stands ready before it is opened', async () => {
  const reload = jest.fn();
  function List() {
    useReloadOnReturn(reload);
    return null;
  }
  await draw({ _layout: () => <Tabs screenOptions={{ lazy: false }} />, index: () => null, list: List });
  for (const [path, loads] of [
    ['/list', 0],
    ['/', 0],
    ['/list', 1],
  ] as const) {
    await settle(() => router.navigate(path));
    expect(reload).toHaveBeenCalledTimes(loads);
  }
});
