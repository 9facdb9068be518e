import { use, useMemo, useRef } from 'react';
import { FlatList, type FlatListProps } from 'react-native';

import { useSceneChange } from '~/core/device/secondTap';
import { FormReadOnlyContext } from '~/core/form/ControlProvider';
import { assignPreventDefaultEvent, type Preventable } from '~/core/kit/assignPreventDefaultEvent';
import { notifyError } from '~/core/kit/errorNotice';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { useNavigation } from '~/core/navigation/navigation';
import { useForceUpdate, useFunc, useValue } from '~/core/tools/reactHooks';

import { getTiles, type Tile } from './getTiles';
import { getCommonMediaSourceOf, type CommonMediaSource } from './mediaSource';
import { pickImage, type PickedImage, type PickImageOptions } from './pickImage';
import { useWallUploads } from './useWallUploads';
import { AddTile, ItemTile, TILE_FRAME, UploadTile } from './WallTiles';
import type { WallEnd, WallUploads } from './wallUploads';

export interface ItemAddEvent<Item> extends Preventable {
  /** What was picked and uploaded. */
  images: PickedImage[];
  sources: CommonMediaSource[];
  position: WallEnd;
  startIndex: number;
  prevData: readonly Item[] | null | undefined;
  nextData: (Item | CommonMediaSource)[];
}

interface ItemEvent<Item> extends Preventable {
  item: Item;
  source: CommonMediaSource;
  index: number;
}

export interface ItemRemoveEvent<Item> extends ItemEvent<Item> {
  prevData: readonly Item[];
  nextData: Item[];
}

type ListProps = Omit<
  FlatListProps<unknown>,
  'data' | 'renderItem' | 'keyExtractor' | 'horizontal' | 'ListHeaderComponent' | 'ListFooterComponent'
>;

export interface ImageWallProps<Item>
  extends ListProps, Pick<PickImageOptions, 'sourceType' | 'mediaType' | 'multiple' | 'maxLength' | 'getField'> {
  data?: readonly Item[] | null;
  getItemSource?: (item: Item, index: number) => CommonMediaSource;
  keyExtractor?: (item: Item, index: number) => string;
  readOnly?: boolean;
  disabled?: boolean;
  /** Hides the crosses, as in a form that may only be read. */
  removeDisabled?: boolean;
  /** Where the tile for new attachments stands; "none" in a form that may only be read. */
  addItemPosition?: WallEnd | 'none';
  /** The edge of a thumbnail. */
  itemSize?: number;
  /** Gives what enters the list for the uploaded attachments; their sources do unless it is given. */
  onItemAdd?: (event: ItemAddEvent<Item>) => readonly Item[] | null | undefined | void;
  onItemRemove?: (event: ItemRemoveEvent<Item>) => void;
  onItemPress?: (event: ItemEvent<Item>) => void;
  onAddPress?: (event: Preventable) => void;
  onDataChange?: (next: Item[]) => void;
  /** Uploads that the owner keeps, and enters into the list itself. They go on without the wall. */
  lentUploads?: WallUploads;
}

const insert = <Item,>(list: readonly Item[], at: number, added: readonly Item[]) => [...list.slice(0, at), ...added, ...list.slice(at)];

/** The list with what was picked and uploaded. Nothing when `onItemAdd` keeps that out. */
export function withUploaded<Item>(
  prevData: readonly Item[] | null | undefined,
  images: PickedImage[],
  position: WallEnd,
  onItemAdd?: ImageWallProps<Item>['onItemAdd'],
): Item[] | undefined {
  const items = prevData ?? [];
  const sources = images.map(({ filename, mime, remoteUri }) => ({ filename, mime, uri: remoteUri }));
  const startIndex = position === 'start' ? 0 : items.length;
  const nextData = insert<Item | CommonMediaSource>(items, startIndex, sources);
  if (!onItemAdd) return nextData as Item[];
  const event = assignPreventDefaultEvent({ images, sources, position, startIndex, prevData, nextData });
  const added = onItemAdd(event);
  return added && !event.defaultPrevented ? insert(items, startIndex, added) : undefined;
}

/** A row of attachments: shows them, opens them full screen, removes them, picks and uploads new ones. */
export function ImageWall<Item = unknown>({
  data,
  getItemSource = getCommonMediaSourceOf,
  keyExtractor,
  readOnly = false,
  disabled = false,
  removeDisabled,
  addItemPosition,
  itemSize = 76,
  maxLength,
  sourceType,
  mediaType,
  multiple = true,
  getField,
  onItemAdd,
  onItemRemove,
  onItemPress,
  onAddPress,
  onDataChange,
  lentUploads,
  style,
  contentContainerStyle,
  ...props
}: ImageWallProps<Item>) {
  const isFormReadOnly = use(FormReadOnlyContext);
  const navigation = useNavigation();
  const isLocked = readOnly || disabled;
  const addPosition = isLocked ? 'none' : (addItemPosition ?? (isFormReadOnly ? 'none' : 'end'));
  const canRemove = !isLocked && !(removeDisabled ?? isFormReadOnly);

  // Two changes can follow each other before the owner's list comes back, which is what counts after the next drawing.
  const currentRef = useValue(data);
  const redraw = useForceUpdate();
  const change = (next: Item[]) => {
    if (!onDataChange) return;
    currentRef.current = next;
    onDataChange(next);
    redraw();
  };

  const store = (images: PickedImage[], position: WallEnd) => {
    if (!onItemAdd && !onDataChange) return;
    const next = withUploaded(currentRef.current, images, position, onItemAdd);
    if (next) change(next);
  };
  const { uploads, members } = useWallUploads(store, lentUploads);

  const count = (data?.length ?? 0) + members.length;
  // The neighbour of what is removed comes under the finger, or the button that adds one.
  useSceneChange(count);
  const isPicking = useRef(false);
  const add = async (position: WallEnd) => {
    const event = assignPreventDefaultEvent({});
    onAddPress?.(event);
    if (event.defaultPrevented || isPicking.current) return;
    isPicking.current = true;
    try {
      const room = maxLength === undefined ? undefined : maxLength - count;
      const result = await pickImage({ sourceType, mediaType, multiple, maxLength: room, getField });
      if (result.type === 'picked') void uploads.add(result.images, position);
    } catch (error) {
      notifyError(error, '无法添加附件');
    } finally {
      isPicking.current = false;
    }
  };

  const sources = useMemo(() => (data ?? []).map(getItemSource), [data, getItemSource]);
  // Once the form is closed, a file that did not get there would pass for one of the record's.
  const isClosed = isLocked || (isFormReadOnly && addPosition === 'none');
  const tiles = useMemo(
    () => getTiles(data ?? [], sources, isClosed ? [] : members, keyExtractor),
    [data, sources, isClosed, members, keyExtractor],
  );

  const list = useRef<FlatList<Tile<Item>>>(null);
  const tileCount = useRef(0);
  const showNewUploads = () => {
    const last = tiles.at(-1);
    if (tiles.length > tileCount.current && last && 'uploadId' in last) list.current?.scrollToEnd();
    tileCount.current = tiles.length;
  };

  const press = useFunc((item: Item, index: number) => {
    const event = assignPreventDefaultEvent({ item, source: sources[index] as CommonMediaSource, index });
    onItemPress?.(event);
    if (!event.defaultPrevented) navigation.navigate('CommonGallery', { data: sources, initialIndex: index });
  });
  const remove = useFunc((item: Item, index: number) => {
    const prevData = currentRef.current ?? [];
    // The list has changed since the tile was drawn: a second tap must not take its neighbour.
    if (prevData[index] !== item) return;
    const nextData = prevData.filter((_, at) => at !== index);
    const event = assignPreventDefaultEvent({ item, source: sources[index] as CommonMediaSource, index, prevData, nextData });
    onItemRemove?.(event);
    if (!event.defaultPrevented) change(nextData);
  });

  const renderTile = ({ item: tile }: { item: Tile<Item> }) =>
    'uploadId' in tile ? (
      <UploadTile uploads={uploads} id={tile.uploadId} size={itemSize} />
    ) : (
      <ItemTile
        item={tile.item}
        index={tile.index}
        source={uploads.localCopyOf(tile.source) ?? tile.source}
        size={itemSize}
        onPress={press}
        onRemove={canRemove ? remove : undefined}
      />
    );

  const hasRoom = maxLength === undefined || count < maxLength;
  const addTile = addPosition !== 'none' && hasRoom ? <AddTile size={itemSize} onPress={() => void add(addPosition)} /> : null;
  // With nothing to show or add it takes no room in a form that is only read.
  const height = tiles.length || addTile ? itemSize + TILE_FRAME : 0;
  return (
    <FlatList
      showsHorizontalScrollIndicator={false}
      initialNumToRender={5}
      windowSize={3}
      {...(props as object)}
      ref={list}
      onContentSizeChange={showNewUploads}
      horizontal
      data={tiles}
      renderItem={renderTile}
      keyExtractor={tile => tile.key}
      ListHeaderComponent={addPosition === 'start' ? addTile : null}
      ListFooterComponent={addPosition === 'end' ? addTile : null}
      style={StyleSheet.compose(styles.wall, { height }, style)}
      contentContainerStyle={contentContainerStyle}
    />
  );
}

const styles = StyleSheet.create({ wall: { flexGrow: 0 } });
