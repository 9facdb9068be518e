import { store } from 'expo-router/build/global-state/router-store';

import { UserAccessibleError } from '~/core/errors/userAccessible';

/** What a screen may be told without being told whom or what it is about: a heading, what was handed over, and the router's own. */
const TELLING_NOTHING = ['title', '__unnormalize', 'initial', 'screen', 'params'];

/** Anybody can write an address. Whatever it tells the screen in front, a press there must not act on it. */
export function assertFromInside() {
  const front = store.navigationRef?.current?.getCurrentRoute() as { params?: object } | undefined;
  if (Object.entries(front?.params ?? {}).some(([name, value]) => value !== undefined && !TELLING_NOTHING.includes(name)))
    throw new UserAccessibleError('页面已关闭，请返回后重新打开');
}
