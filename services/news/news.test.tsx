import '~/core/testing/listSizes';
import { fireEvent, screen } from 'expo-router/testing-library';

import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';
import { calls, draw, settle } from '~/core/testing/draw';

import { getNewsList } from './endpoints';
import { NewsListPage } from './NewsListPage';
import { NewsViewPage } from './NewsViewPage';
import { infiniteQueryNewsList } from './queries';

jest.mock('~/core/device/WebView', () => ({ WebView: 'WebView' }));

const article = { contentId: '1', stitle: '标题', ltitle: '标题', mobileUrl: 'https://x', releaseDateStr: '2026-01-01' };

it.each<[string, object, unknown]>([
  ['numbers that come as text', { status: '0', result: [{ ...article, views: '12' }] }, [{ ...article, views: 12 }]],
  ['no article without its title', { status: 0, message: '', result: [{ ...article, stitle: undefined }] }, '接口数据不匹配'],
  ['the refusal of the service', { status: 1, message: '栏目维护中' }, '栏目维护中'],
  ['no reply of another form', { code: 200 }, '接口数据不匹配'],
])('the list takes %s', (_, reply, expected) => {
  let taken: unknown;
  try {
    taken = getNewsList.take(reply);
  } catch (error) {
    taken = getUserAccessibleErrorMessage(error);
  }
  expect(taken).toEqual(expected);
});

describe('the screens', () => {
  const open = (lost: string[] = []) => draw({ index: NewsListPage, 'news/[id]': NewsViewPage }, { lost });
  const choose = (channel: string) => settle(() => fireEvent.press(screen.getByRole('tab', { name: channel })), 500);

  it('keep a channel until the next one is there, and let a failed one be left or tried again', async () => {
    await open();
    await settle();
    calls.slow = ['"channelId":"6"'];
    await choose('公告');
    expect(screen.getByText('重点客户保供电专项行动全面启动')).toBeTruthy();
    await settle(undefined, 1000);
    expect(screen.getByText('节假日客户服务安排')).toBeTruthy();

    calls.lost = ['"channelId":"2"'];
    jest.spyOn(console, 'error').mockImplementation(() => {});
    await choose('政策');
    expect(screen.getByText('网络异常')).toBeTruthy();
    await choose('新闻');
    expect(screen.queryByText('网络异常')).toBeNull();
    await choose('政策');
    calls.lost = [];
    await settle(() => fireEvent.press(screen.getByText('重试')));
    expect(screen.getByText('绿色电力证书核发与交易规则')).toBeTruthy();
  });

  it('lead from an article in the list to its page', async () => {
    await open();
    await settle();
    await settle(() => fireEvent.press(screen.getByText('首批客户完成绿色电力交易')));
    expect(screen.UNSAFE_getByType('WebView' as never).props.source.uri).toMatch(/\/50006\.html$/);
  });
});

test('a full page has a next one, which may be empty', () => {
  const { getNextPageParam } = infiniteQueryNewsList('5');
  const page = (length: number) => Array.from({ length }, () => article);
  expect(getNextPageParam(page(50), [], 0, [])).toBe(50);
  expect(getNextPageParam(page(49), [], 0, [])).toBeUndefined();
});
