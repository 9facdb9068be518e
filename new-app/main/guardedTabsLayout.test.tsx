/*
 * Takes the guarded tabs through a failed permission load, a retry, and the partial set of tabs
 * that follows.
 */
import { screen, fireEvent } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { calls, draw, settle } from '~/core/testing/draw';

import { PVDashboard, Wiring } from './entrypoints';
import { guardedTabsLayout } from './guardedTabsLayout';
import { primaryTabScreenOptions } from './topTabOptions';

const Tabs = guardedTabsLayout(
  { index: { title: '光伏运营', leadsTo: [PVDashboard] }, wiring: { title: '一次图', leadsTo: [Wiring] } },
  primaryTabScreenOptions,
);

test('tabs wait for the permissions, and a failure to load them is no lack of them', async () => {
  const page = (text: string) => () => <Text>{text}</Text>;
  await draw({ _layout: () => <Tabs />, index: page('first'), wiring: page('second') }, { lost: ['authority/page'] });
  expect(screen.queryByText('无权限')).toBeNull();
  // The failure is lifted before the retry is pressed, or the second load would fail like the
  // first.
  calls.lost = [];
  await settle(() => fireEvent.press(screen.getByText('重试')));
  expect(await screen.findByText('first')).toBeTruthy();
  // Of the two tabs one is left: the permissions now loaded do not open Wiring, so its tab stays
  // hidden.
  expect(screen.getAllByRole('tab').map(tab => tab.props.accessibilityLabel)).toEqual(['光伏运营']);
});
