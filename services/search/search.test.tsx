import '~/core/testing/listSizes';
import { router, Stack } from 'expo-router';
import { fireEvent, screen } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { Messager } from '~/core/kit/Messager';
import { AuthActions, AuthSelector } from '~/core/login/auth';
import { useUnnormalizeParams } from '~/core/navigation/params';
import { answerWith } from '~/core/testing/answerWith';
import { calls, draw, settle } from '~/core/testing/draw';
import { ModuleList } from '~/services/registry/registry';
import { type Stat, StatContext } from '~/services/usage/useStat';

import { Search } from './Search';

const stat = { hintTargetModule() {} } as unknown as Stat;
const everything = ModuleList.flatMap(({ permission }) => permission ?? []);

async function open(permissions = everything) {
  const Layout = () => (
    <StatContext value={stat}>
      <Stack />
    </StatContext>
  );
  const Opened = () => <Text testID="opened">{JSON.stringify(useUnnormalizeParams())}</Text>;
  const store = await draw({ _layout: Layout, index: Search, CommonWebpage: Opened, Device: () => null });
  const appInfo = permissions.map(AppCode => ({ AppCode, AppName: '', Remark: '' }));
  store.dispatch(AuthActions.loggedIn({ loginToken: '', user: AuthSelector.user(store.getState())!, appInfo }));
}

const type = (text: string, time = 0) => settle(() => fireEvent.changeText(screen.getByPlaceholderText('搜索'), text), time);
const asked = () => calls.sent.filter(line => line.includes('searchName')).length;

test('services show at once, told apart by their groups, and only what the user may open', async () => {
  await open();
  await type('试验报告');
  expect(screen.getAllByText('试验报告(配电运维)')).toHaveLength(2);
  await open([]);
  await type('试验报告');
  expect(screen.queryByText(/试验报告/)).toBeNull();
});

test('the rest comes after a pause, for the last text alone', async () => {
  await open();
  for (const text of ['光', '光伏', '光伏电', '光伏']) await type(text, 300);
  expect(asked()).toBe(0);
  await settle(undefined, 500);
  expect(asked()).toBe(2);
  expect(['功能', '设备', '新闻', '政策'].map(name => screen.queryByText(name) !== null)).toEqual([true, true, true, true]);
  // Knowledge is no news.
  expect(screen.queryByText('光伏组件隐裂的识别方法')).toBeNull();

  const error = jest.spyOn(Messager, 'error');
  calls.lost = ['SearchUserDevList'];
  await type('变压器', 800);
  expect(error).toHaveBeenCalledTimes(1);
  expect(screen.getByText('分布式光伏接入电网技术要求')).toBeTruthy();

  await type('', 800);
  expect(screen.queryByText(/光伏/)).toBeNull();
  await type('分布式', 800);
  expect(screen.queryByText('没有您找的内容')).toBeNull();
  calls.lost = [];
  await settle(() => fireEvent.press(screen.getByText('重试')), 500);
  expect(screen.getByText('分布式光伏接入电网技术要求')).toBeTruthy();
});

test('news stand before policies, each under one heading, however the server mixes them', async () => {
  await open();
  const result = [2, '5', '2', 5].map((type, id) => ({ type, id, name: `第${id}篇` }));
  answerWith('QueryHomeSearchList', () => ({ status: 0, result }));
  await type('没有这个词', 800);
  const rows = screen.getAllByText(/^(新闻|政策|第\d篇)$/);
  const expected = ['新闻', '第1篇', '第3篇', '政策', '第0篇', '第2篇'];
  expect(rows).toHaveLength(expected.length);
  expected.forEach((text, at) => expect(rows[at]).toHaveTextContent(text));
});

test('an article opens as a web page', async () => {
  await open();
  await type('分布式', 800);
  await settle(() => fireEvent.press(screen.getByText('分布式光伏接入电网技术要求')), 500);
  expect(screen.getByTestId('opened').props.children).toContain('/web/news/20002.html');

  // One that comes late does not lie over what was opened since.
  await settle(router.back, 700);
  calls.slow = ['queryNewsInfo'];
  await settle(() => fireEvent.press(screen.getByText('分布式光伏接入电网技术要求')));
  await settle(() => router.push('/Device'), 2000);
  expect(screen.queryByTestId('opened')).toBeNull();
});
