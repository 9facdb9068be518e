import { useState, type Dispatch, type SetStateAction } from 'react';
import { View } from 'react-native';

import type { Shown } from '~/core/api/replyParts';
import { usePanel } from '~/core/device/back';
import { useSceneChange } from '~/core/device/secondTap';
import { CustomApiError } from '~/core/errors/errors';
import { Button } from '~/core/kit/Button';
import { coverBackground } from '~/core/kit/colors';
import { notifyError } from '~/core/kit/errorNotice';
import { Loading, PureHud } from '~/core/kit/Hud';
import { Messager } from '~/core/kit/Messager';
import { StyleSheet } from '~/core/kit/StyleSheet';
import { ImageWall } from '~/core/media/ImageWall';
import { useOneAtATime } from '~/core/state/useOneAtATime';

import type { RecordAttachment } from './standingBook';

interface Props {
  imgs: readonly RecordAttachment[];
  setImgs: Dispatch<SetStateAction<readonly RecordAttachment[]>>;
  remove: (records: Shown[]) => Promise<unknown>;
  onClose: () => void;
}

const sourceOf = ({ url, fileName }: RecordAttachment) => ({ uri: url, filename: fileName });

/** The photos of one row, over its tab. What is removed while editing is only hidden until "确定". */
export function AttachView({ imgs, setImgs, remove, onClose }: Props) {
  const [isEditing, setIsEditing] = useState(false);
  useSceneChange(isEditing);
  const [records, setRecords] = useState<Shown[]>([]);
  const without = (all: typeof imgs) => all.filter(({ recordId }) => !records.includes(recordId));

  const [removePending, isDeleting] = useOneAtATime(async () => {
    try {
      await remove(records);
      setImgs(without);
    } catch (error) {
      // Without an answer the same deletion may be sent again.
      if (!(error instanceof CustomApiError)) return notifyError(error);
      Messager.error('删除失败');
    }
    setRecords([]);
  });
  const browse = () => {
    setRecords([]);
    setIsEditing(false);
  };
  const onLeftClick = isEditing ? browse : onClose;
  usePanel(true, isDeleting ? undefined : onLeftClick);
  const onRightClick = () => (records.length ? void removePending() : setIsEditing(!isEditing));

  return (
    <View style={styles.mask}>
      <View style={styles.bar}>
        <Button type="clear" size="small" color="black" title={isEditing ? '取消' : '关闭'} style={styles.button} onPress={onLeftClick} />
        <Button type="clear" size="small" color="black" title={isEditing ? '确定' : '编辑'} style={styles.button} onPress={onRightClick} />
      </View>
      <View style={styles.middle}>
        <ImageWall
          data={without(imgs)}
          getItemSource={sourceOf}
          addItemPosition="none"
          removeDisabled={!isEditing}
          style={styles.wall}
          onItemRemove={({ item }) => setRecords(pending => [...pending, item.recordId])}
        />
      </View>
      <PureHud visible={isDeleting}>
        <Loading text="删除中..." />
      </PureHud>
    </View>
  );
}

const styles = StyleSheet.create({
  mask: { ...StyleSheet.absoluteFill, backgroundColor: coverBackground },
  bar: { flexDirection: 'row', justifyContent: 'space-between', backgroundColor: 'white' },
  button: { width: 48, height: 48 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', paddingHorizontal: 12 },
  wall: { maxWidth: '100%' },
});
