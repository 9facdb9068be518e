import { screen, fireEvent } from 'expo-router/testing-library';
import type { ReactNode } from 'react';
import { Text } from 'react-native';
import { calls, draw, settle } from '~/core/people/testing';
import { QueryProvider } from '~/core/query/queryClient';
import { SessionProvider } from '~/core/session/Session';
import { setSession } from '~/core/session/sessionQuery';
import { PVDashboard, Wiring } from './entrypoints';
import { guardedTabsLayout } from './guardedTabsLayout';
import { primaryTabScreenOptions } from './topTabOptions';

const Tabs = guardedTabsLayout(
  { index: { title: '光伏运营', leadsTo: [PVDashboard] }, wiring: { title: '一次图', leadsTo: [Wiring] } },
  primaryTabScreenOptions,
);
const Layout = (): ReactNode => (
  <QueryProvider>
    <SessionProvider>
      <Tabs />
    </SessionProvider>
  </QueryProvider>
);

test('tabs wait for the permissions, and a failure to load them is no lack of them', async () => {
  setSession({ userId: 'u-demo', userNo: 'demo', orgNo: '1000', buroNo: '1000', deptNo: '', expiration: Date.now() + 1e6 });
  const page = (text: string) => () => <Text>{text}</Text>;
  await draw({ _layout: () => <Layout />, index: page('first'), wiring: page('second') }, ['authority/page']);
  expect(screen.queryByText('无权限')).toBeNull();
  calls.lost = [];
  await settle(() => fireEvent.press(screen.getByText('重试')));
  expect(await screen.findByText('first')).toBeTruthy();
  expect(screen.getAllByRole('tab').map(tab => tab.props.accessibilityLabel)).toEqual(['光伏运营']);
});
