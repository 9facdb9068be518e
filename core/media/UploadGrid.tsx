import type { ReactNode } from 'react';
import { Image, StyleSheet, View } from 'react-native';

import { Alert } from '~/core/device/alert';
import { getUserAccessibleErrorMessage } from '~/core/errors/userAccessible';
import { useNavigation } from '~/core/navigation/navigation';
import { cn } from '~/core/ui/cn';
import { FileIcon, ImageIcon, Plus, X } from '~/core/ui/icons';
import { Pressable } from '~/core/ui/Pressable';
import { Spinner } from '~/core/ui/Spinner';
import { SvgIcon } from '~/core/ui/SvgIcon';
import { Text } from '~/core/ui/Text';

import { toShownAddress } from './mediaSource';
import { getMediaTypeSync, MediaType } from './mediaType';
import { useGridUploads, type GridFile, type GridUploadOptions } from './useGridUploads';

const Cell = ({ children }: { children: ReactNode }) => <View className="aspect-square w-1/3 p-1.5">{children}</View>;

function Tile({ file, onPress, onRemove }: { file: GridFile; onPress: () => void; onRemove?: () => void }) {
  const { status, uri, thumbUri, mimeType, name } = file;
  const isImage = uri?.startsWith('data:image/') || getMediaTypeSync({ mime: mimeType, uri }) === MediaType.image;
  const picture = thumbUri ?? (isImage ? uri : undefined);
  const isFailed = status === 'failed';
  return (
    <View className={cn('flex-1 overflow-hidden rounded-md border border-border', isFailed && 'border-2 border-destructive')}>
      <Pressable
        aria-label={{ done: '查看附件', failed: '上传失败', pending: '上传中' }[status]}
        className={cn(
          'flex-1 items-center justify-center',
          isFailed && 'bg-[#FBEAE5] active:bg-[#f7d6cd]',
          status === 'pending' && 'bg-muted',
        )}
        onPress={onPress}
      >
        {picture && !isFailed ? (
          <Image source={{ uri: toShownAddress(picture) }} resizeMode="cover" style={StyleSheet.absoluteFill} />
        ) : (
          <>
            <SvgIcon as={isImage ? ImageIcon : FileIcon} className={cn('size-8', isFailed ? 'text-destructive' : 'text-primary')} />
            <Text numberOfLines={1} ellipsizeMode="middle" className="absolute inset-x-1 bottom-0.5 text-center text-xs">
              {name}
            </Text>
          </>
        )}
      </Pressable>
      {status === 'pending' && (
        <View pointerEvents="none" className="absolute inset-0 items-center justify-center gap-1 bg-black/75">
          <Spinner variant="activity" className="text-white" />
          <Text className="text-xs text-white">上传中...</Text>
        </View>
      )}
      {onRemove && (
        <Pressable
          aria-label="移除附件"
          hitSlop={5}
          className="absolute right-0 top-0 size-5 items-end rounded-bl-full bg-black/50 p-0.5"
          onPress={onRemove}
        >
          <SvgIcon as={X} className="size-3 text-white" />
        </Pressable>
      )}
    </View>
  );
}

/** The photos of a field of a new screen, three in a row. Each is uploaded as soon as it is picked. */
export function UploadGrid<Stored>({ readOnly, ...options }: GridUploadOptions<Stored> & { readOnly?: boolean }) {
  const { navigate } = useNavigation();
  const { files, hasRoom, pick, remove } = useGridUploads(options);

  function press(file: GridFile) {
    if (file.status === 'failed') Alert.alert('上传失败', getUserAccessibleErrorMessage(file.error));
    if (file.status !== 'done') return;
    const done = files.filter(({ status }) => status === 'done');
    const data = done.map(({ uri, mimeType, name }) => ({ uri, mime: mimeType, filename: name }));
    navigate('CommonGallery', { data, initialIndex: done.indexOf(file) });
  }

  if (readOnly && files.length === 0) return null;
  return (
    <View className="-m-1.5 flex-row flex-wrap">
      {files.map(file => (
        <Cell key={file.id}>
          <Tile file={file} onPress={() => press(file)} onRemove={readOnly ? undefined : () => void remove(file)} />
        </Cell>
      ))}
      {!readOnly && hasRoom && (
        <Cell>
          <Pressable
            aria-label="添加附件"
            className="flex-1 items-center justify-center rounded-md border border-dashed border-placeholder active:bg-muted"
            onPress={() => void pick()}
          >
            <SvgIcon as={Plus} className="text-placeholder" />
          </Pressable>
        </Cell>
      )}
    </View>
  );
}
