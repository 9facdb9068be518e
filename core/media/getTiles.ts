import type { CommonMediaSource } from './mediaSource';
import type { WallEnd, WallUpload } from './wallUploads';

/** An item of the wall, or a picked file on its way there. */
export type Tile<Item> = { key: string } & ({ item: Item; index: number; source: CommonMediaSource } | { uploadId: string });

/** What a wall shows, from its start to its end. */
export function getTiles<Item>(
  data: readonly Item[],
  sources: readonly CommonMediaSource[],
  uploads: readonly Pick<WallUpload, 'id' | 'position'>[],
  keyExtractor?: (item: Item, index: number) => string,
): Tile<Item>[] {
  const seen = new Map<string | undefined, number>();
  // By address, so that a tile keeps its picture when another one goes.
  const keyOf = ({ uri }: CommonMediaSource) => {
    const times = seen.get(uri) ?? 0;
    seen.set(uri, times + 1);
    return `${uri} ${times}`;
  };
  const items = data.map((item, index): Tile<Item> => {
    const source = sources[index] ?? {};
    return { key: keyExtractor?.(item, index) ?? keyOf(source), source, item, index };
  });
  const waiting = (end: WallEnd) =>
    uploads.filter(({ position }) => position === end).map(({ id }): Tile<Item> => ({ key: id, uploadId: id }));
  return [...waiting('start'), ...items, ...waiting('end')];
}
