import { infiniteQueryOptions, queryOptions } from '@tanstack/react-query';

import { call } from '~/core/api/call';
import { rowCountOf } from '~/core/api/rowCount';
import { CustomApiError } from '~/core/errors/errors';

import { getNewsList } from './endpoints';

/** The codes of the channels. */
export const NewsChannel = { news: '5', affiche: '6', policy: '2', library: '8' } as const;

export const NewsChannelConfigs = [
  { name: '新闻', channel: NewsChannel.news },
  { name: '公告', channel: NewsChannel.affiche },
  { name: '政策', channel: NewsChannel.policy },
  { name: '知识库', channel: NewsChannel.library },
];

const PAGE = 50;
const FIVE_MINUTES = 300_000;

export const infiniteQueryNewsList = (channelId: string) =>
  infiniteQueryOptions({
    queryKey: ['news', channelId],
    queryFn: ({ pageParam: start, signal }) => call(getNewsList, { channelId, start, limit: PAGE }, { signal }),
    initialPageParam: 0,
    getNextPageParam: (page, _pages, start) => (rowCountOf(page) < PAGE ? undefined : start + PAGE),
    select: ({ pages }) => pages.flat(),
    staleTime: FIVE_MINUTES,
  });

export const queryNews = (contentId: string) =>
  queryOptions({
    queryKey: ['news', 'item', contentId],
    async queryFn({ signal }) {
      const [article] = await call(getNewsList, { contentId }, { signal });
      if (!article) throw new CustomApiError(`无法查询到咨询(${contentId})`);
      return article;
    },
  });
