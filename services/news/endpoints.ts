import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { resultAtZero } from '~/core/api/takes';

export const NewsItem = z.object({
  contentId: z.string(),
  /** The short title; the long one is not shown. */
  stitle: z.string(),
  ltitle: z.string(),
  /** The article's page for phones. */
  mobileUrl: z.string(),
  releaseDateStr: z.string(),
  typeImgWhole: z.string().nullish(),
  comments: z.coerce.number().nullish(),
  views: z.coerce.number().nullish(),
});
export type NewsItem = z.infer<typeof NewsItem>;

/** One page of a channel, or one article. */
type NewsFilter = { channelId: string; start: number; limit: number } | { contentId: string };

export const getNewsList = endpoint({
  name: 'news',
  via: 'service',
  path: 'rest-service/QVZ/cmsMs/queryNewsInfo',
  send: (filter: NewsFilter) => ({ json: filter }),
  take: resultAtZero(z.array(NewsItem)),
});
