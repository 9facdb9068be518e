import type { AnyModule } from './serviceModule';

/** The last tile of a bar, which leads to all the others. */
export const moreTile = (href: AnyModule['href']): AnyModule => ({
  key: 'more',
  name: '更多',
  href,
  displayIconSource: require('~/services/img/ic_more.png'),
});
