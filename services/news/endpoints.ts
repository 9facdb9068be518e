import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { restRows } from '~/core/api/restRows';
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
export const getNewsList = endpoint({
  ...restRows.fetchNewsList,
  name: 'news',
  via: 'service',
  take: resultAtZero(z.array(NewsItem)),
});
