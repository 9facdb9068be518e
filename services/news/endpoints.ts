import { z } from 'zod';

import { endpoint } from '~/core/api/endpoint';
import { AsText, Label, LenientFigure, OptionalText, wholeListOf } from '~/core/api/replyParts';
import { restRows } from '~/core/api/restRows';
import { resultAtZero } from '~/core/api/takes';

export const NewsItem = z.object({
  contentId: AsText,
  /** The short title; the long one is not shown. */
  stitle: AsText,
  ltitle: Label,
  /** The article's page for phones. */
  mobileUrl: Label,
  releaseDateStr: Label,
  typeImgWhole: OptionalText,
  comments: LenientFigure,
  views: LenientFigure,
});
export type NewsItem = z.infer<typeof NewsItem>;

/** One page of a channel, or one article. */
export const getNewsList = endpoint({
  ...restRows.fetchNewsList,
  name: 'news',
  via: 'service',
  take: resultAtZero(wholeListOf(NewsItem)),
});
