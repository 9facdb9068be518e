/*
 * Turns a list of attachments of whatever shape into the pages of a tab view without a bar. Two
 * functions that the caller may replace give each item its key and its source.
 */
import { useMemo } from 'react';

import { CommonTabView } from '~/core/kit/CommonTabView';

import { GalleryItem } from './GalleryItem';
import { getCommonMediaSourceOf, type CommonMediaSource } from './mediaSource';

export interface GalleryProps<Item = unknown> {
  data: readonly Item[];
  /** The page that is shown first. */
  initialIndex?: number;
  getItemSource?: (item: Item, index: number) => CommonMediaSource;
  /** No two pages may have the same key. */
  keyExtractor?: (item: Item, index: number) => string;
}

/**
 * The item's own key comes first, then its id, if it is a string or a number: { key: null, id: 7 }
 * gives "7". Without either, the third item gives ".2", which the dot keeps apart from an id of 2.
 */
function keyOf(item: unknown, index: number) {
  const { key, id } = (item ?? {}) as { key?: unknown; id?: unknown };
  const own = [key, id].find(name => typeof name === 'string' || typeof name === 'number');
  return own === undefined ? `.${index}` : String(own);
}

/** Attachments in full size, one page each. */
export function Gallery<Item>({
  data,
  initialIndex = 0,
  getItemSource = getCommonMediaSourceOf,
  keyExtractor = keyOf,
}: GalleryProps<Item>) {
  // Functions written inline by the caller would build the pages anew at each drawing.
  const pages = useMemo(
    () => data.map((item, index) => ({ key: keyExtractor(item, index), item, source: getItemSource(item, index) })),
    [data, getItemSource, keyExtractor],
  );
  return (
    <CommonTabView
      routes={pages}
      defaultIndex={initialIndex}
      tabBarPosition="none"
      renderScene={({ route, active }) => <GalleryItem source={route.source} active={active} />}
    />
  );
}
