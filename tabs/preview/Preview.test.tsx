/*
 * Draws the home with its header and checks two behaviours over time and state: how the banner
 * turns, and that a signed-out user sees every group and is led to the sign-in. The list of lost
 * calls makes the banner query fail at first, and clearing it lets a later refetch succeed.
 */
import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { CommonTabView } from '~/core/kit/CommonTabView';
import { AuthActions } from '~/core/login/auth';
import { queryClient } from '~/core/query/queryClient';
import { calls, draw, settle } from '~/core/testing/draw';
import { patrolModule } from '~/services/patrol/slice';
import { GroupModuleList } from '~/services/registry/registry';
import { servicesModule } from '~/services/registry/slice';
import { repairModule } from '~/services/repair/slice';
import { type Stat, StatContext } from '~/services/usage/useStat';

import { Preview } from './Preview';
import { PreviewHeader } from './PreviewHeader';

/**
 * The header is placed beside the page here instead of in a navigator's title. The usage context
 * gets a stub whose only method does nothing.
 */
const Home = () => (
  <StatContext value={{ hintTargetModule() {} } as unknown as Stat}>
    <PreviewHeader />
    <Preview />
  </StatContext>
);
const open = (lost: string[] = []) =>
  draw({ index: Home, '(auth)/sign-in': () => <Text>请登录</Text> }, { lost, modules: [servicesModule, patrolModule, repairModule] });

test('the banner turns, also when its pictures come late, and waits while it is swiped', async () => {
  await open(['queryOssAttachmentInfo']);
  const banner = () => screen.UNSAFE_getByType(CommonTabView).props;
  const shownAfter = async (seconds: number) => {
    await settle(undefined, seconds * 1000);
    return banner().index;
  };
  expect([banner().routes.length, await shownAfter(6)]).toEqual([1, 0]);

  calls.lost = [];
  await settle(() => queryClient.refetchQueries({ queryKey: ['home-banner'] }), 3000);
  expect(banner().routes).toHaveLength(3);
  // The clock stood at 6 seconds and the refetch took it to 9, so one more second reaches the turn
  // at 10. Had the late pictures restarted the interval, the index would still be 0 here.
  expect([await shownAfter(1), await shownAfter(5), await shownAfter(5)]).toEqual([1, 2, 0]);

  await settle(() => banner().onSwipeStart?.());
  expect(await shownAfter(20)).toBe(0);
  await settle(() => banner().onSwipeEnd?.());
  // The end of the swipe starts a full new interval: nothing after 4 seconds, the next slide after
  // 5.
  expect([await shownAfter(4), await shownAfter(1)]).toEqual([0, 1]);
});

test('without a sign-in everything is there and leads to it', async () => {
  const store = await open();
  await settle(() => store.dispatch(AuthActions.loggedOut()));
  for (const { name } of GroupModuleList) expect(screen.getByText(name)).toBeTruthy();
  fireEvent.press(screen.getByText(GroupModuleList[3]!.name));
  expect(await screen.findByText('请登录')).toBeTruthy();
});
