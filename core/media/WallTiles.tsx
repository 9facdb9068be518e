import { memo, useSyncExternalStore, type ReactNode } from 'react';
import { Text, View } from 'react-native';

import { Icon } from '~/core/kit/Icon';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { styleFactory, useThemedStyles } from '~/core/kit/ThemeProvider';
import { TouchableView } from '~/core/kit/TouchableView';

import { Asset } from './Asset';
import type { CommonMediaSource } from './mediaSource';
import type { WallUploads } from './wallUploads';

/** What a tile is wider than its picture. */
export const TILE_FRAME = 14;

interface TileProps {
  source: CommonMediaSource;
  size: number;
  label: string;
  removeLabel: string;
  onPress?: () => void;
  onRemove?: () => void;
  /** Lies over the picture. */
  children?: ReactNode;
}

/** A framed thumbnail with a cross at its corner. */
function FramedTile({ source, size, label, removeLabel, onPress, onRemove, children }: TileProps) {
  const styles = useThemedStyles(tileStyles, []);
  return (
    <View style={styles.tile}>
      <TouchableView feedback="opacity" role="button" aria-label={label} onPress={onPress} style={styles.frame}>
        <Asset source={source} style={{ width: size, height: size }} />
        {children}
      </TouchableView>
      {onRemove && (
        <TouchableView feedback="opacity" role="button" aria-label={removeLabel} hitSlop={4} onPress={onRemove} style={styles.remove}>
          <Icon type={LegacyIonicons} name="ios-close" size={20} color="white" />
        </TouchableView>
      )}
    </View>
  );
}

interface ItemTileProps {
  item: unknown;
  index: number;
  source: CommonMediaSource;
  size: number;
  onPress: (item: never, index: number) => void;
  onRemove?: (item: never, index: number) => void;
}

export const ItemTile = memo(function ItemTile({ item, index, onPress, onRemove, ...tile }: ItemTileProps) {
  return (
    <FramedTile
      {...tile}
      label={`附件${index + 1}`}
      removeLabel={`删除附件${index + 1}`}
      onPress={() => onPress(item as never, index)}
      onRemove={onRemove && (() => onRemove(item as never, index))}
    />
  );
});

/** A file on its way to the storage, or one that did not get there. */
export const UploadTile = memo(function UploadTile({ uploads, id, size }: { uploads: WallUploads; id: string; size: number }) {
  const styles = useThemedStyles(tileStyles, []);
  const upload = useSyncExternalStore(uploads.subscribe, () => uploads.find(id));
  if (!upload) return null;
  const { source, status, progress = 0 } = upload;
  const isFailed = status === 'failed';
  return (
    <FramedTile
      source={source}
      size={size}
      label={isFailed ? '重试上传' : '正在上传'}
      removeLabel="取消上传"
      onPress={isFailed ? () => void uploads.retry(upload) : undefined}
      onRemove={() => uploads.remove(id)}
    >
      <View style={[styles.cover, isFailed && styles.failed]}>
        <Text style={styles.coverText}>{isFailed ? '重试' : `${Math.round(progress * 100)}%`}</Text>
        {!isFailed && (
          <View style={styles.bar}>
            <View style={[styles.sent, { width: `${progress * 100}%` }]} />
          </View>
        )}
      </View>
    </FramedTile>
  );
});

export function AddTile({ size, onPress }: { size: number; onPress: () => void }) {
  const styles = useThemedStyles(tileStyles, []);
  return (
    <TouchableView
      feedback="opacity"
      role="button"
      aria-label="添加附件"
      onPress={onPress}
      style={[styles.add, { width: size + 6, height: size + 6 }]}
    >
      <Icon type={LegacyIonicons} name="ios-add" size={56} color="#BBBBBB" />
    </TouchableView>
  );
}

const tileStyles = styleFactory(theme => ({
  tile: { margin: 4 },
  frame: {
    padding: 2,
    borderWidth: 1,
    borderColor: theme.border_color_base,
    borderRadius: theme.radius_xs,
    backgroundColor: theme.fill_base,
  },
  remove: {
    position: 'absolute',
    top: -4,
    right: -4,
    width: 20,
    height: 20,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: theme.brand_destructive,
  },
  cover: {
    position: 'absolute',
    top: 2,
    right: 2,
    bottom: 2,
    left: 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(0,0,0,0.55)',
  },
  failed: { backgroundColor: 'rgba(200,30,50,0.7)' },
  coverText: { color: 'white', fontSize: theme.font_size_base, fontWeight: '600' },
  bar: {
    position: 'absolute',
    left: 6,
    right: 6,
    bottom: 8,
    height: 3,
    borderRadius: 2,
    backgroundColor: 'rgba(255,255,255,0.35)',
    overflow: 'hidden',
  },
  sent: { height: 3, backgroundColor: 'white' },
  add: {
    margin: 4,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1,
    borderStyle: 'dashed',
    borderColor: '#BBBBBB',
    borderRadius: theme.radius_xs,
  },
}));
