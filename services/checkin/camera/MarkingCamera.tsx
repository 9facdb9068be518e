import { useEffect, useRef, useState, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';

import { discardPicture, turnPicture } from '~/core/device/pictureFiles';
import { useReturn } from '~/core/device/returns';
import { useSceneChange } from '~/core/device/secondTap';
import { snapshotFile, type SnapshotTarget } from '~/core/device/snapshot';
import { StillCamera, type StillCameraHandle } from '~/core/device/StillCamera';
import { LegacyIonicons } from '~/core/kit/icons/LegacyIonicons';
import { Messager } from '~/core/kit/Messager';
import { useOneAtATime } from '~/core/state/useOneAtATime';
import { Button, type ButtonProps } from '~/core/ui/Button';

import { PHOTO_TYPE } from '../photos';
import { CameraPermissionGate } from './CameraPermissionGate';
import { Mark, MarkOrientation } from './Mark';
import { DeviceOrientation, quarterTurnsOf, useDeviceOrientation } from './orientation';
import { PicturePreview } from './PicturePreview';

export interface MarkedPicture {
  uri: string;
  mimeType: string;
}

interface MarkingCameraProps {
  onCancel: () => void;
  /** The file is the receiver's from then on. */
  onConfirm: (picture: MarkedPicture) => void;
  /** The marks. */
  children?: ReactNode;
}

const QUALITY = 0.6;
/** By the quarter turns of the marks: what makes them upright again. */
const TURN_BACK = [0, -90, 180, 90];

/** The marks get into the pixels by a snapshot of what is shown. */
async function printMarks(layer: SnapshotTarget, orientation: DeviceOrientation) {
  const snapshot = await snapshotFile(layer, QUALITY);
  const degrees = TURN_BACK[quarterTurnsOf(orientation)];
  if (!degrees) return snapshot;
  return turnPicture(snapshot, degrees).finally(() => discardPicture(snapshot));
}

const tellFailure = () => void Messager.error('保存照片失败');

const Ghost = (props: ButtonProps) => <Button variant="ghost" className="active:bg-white/20" textClassName="text-white" {...props} />;

function Viewfinder({ onCancel, onConfirm, children }: MarkingCameraProps) {
  const camera = useRef<StillCameraHandle>(null);
  const layer = useRef<View>(null);
  const [flash, setFlash] = useState(false);
  const [facing, setFacing] = useState<'back' | 'front'>('back');
  const [isReady, setIsReady] = useState(false);
  const [picture, setPicture] = useState<string>();
  useSceneChange(!!picture);
  useSceneChange(flash);
  // A snapshot before that would hold the marks alone.
  const [isDrawn, setIsDrawn] = useState(false);
  const orientation = useDeviceOrientation({ enable: !picture }) ?? DeviceOrientation.PORTRAIT_UPSIDE;
  useEffect(() => (picture ? () => discardPicture(picture) : undefined), [picture]);

  /** Once the camera has closed or answered, a picture that is still under way has no taker. */
  const isOver = useRef(false);
  useEffect(() => () => void (isOver.current = true), []);
  // The marks tell of where its user was before a pause.
  useReturn(() => void (picture || onCancel()));

  const [produce, isBusy] = useOneAtATime(async (make: () => Promise<string> | undefined, take: (uri: string) => void) => {
    try {
      const uri = isOver.current ? undefined : await make();
      if (uri) (isOver.current ? discardPicture : take)(uri);
    } catch {
      if (!isOver.current) tellFailure();
    }
  });
  const shoot = () => void produce(() => camera.current?.takePicture(), setPicture);
  const confirm = () =>
    void produce(
      () => printMarks(layer, orientation),
      uri => {
        isOver.current = true;
        onConfirm({ uri, mimeType: PHOTO_TYPE });
      },
    );
  const retake = () => {
    setPicture(undefined);
    setIsDrawn(false);
  };

  return (
    <>
      <View className="h-14 flex-row items-center justify-between px-2">
        <Ghost aria-label={flash ? '关闭闪光灯' : '打开闪光灯'} onPress={() => setFlash(!flash)}>
          <LegacyIonicons name={flash ? 'md-flash' : 'md-flash-off'} size={26} color="white" />
        </Ghost>
        <Ghost aria-label="切换摄像头" onPress={() => setFacing(facing === 'back' ? 'front' : 'back')}>
          <LegacyIonicons name="md-reverse-camera" size={26} color="white" />
        </Ghost>
      </View>
      <View style={styles.view}>
        <StillCamera ref={camera} facing={facing} flash={flash} paused={!!picture} onReady={() => setIsReady(true)} style={styles.view} />
        <View ref={layer} collapsable={false} style={StyleSheet.absoluteFill}>
          {picture && (
            <PicturePreview
              aria-label="照片"
              source={{ uri: picture }}
              orientation={orientation}
              onLoad={() => setIsDrawn(true)}
              onError={tellFailure}
            />
          )}
          <MarkOrientation value={orientation}>{children}</MarkOrientation>
        </View>
      </View>
      <View className="h-28 flex-row items-center justify-between px-4">
        <Ghost disabled={!!picture && isBusy} onPress={picture ? retake : onCancel}>
          取消
        </Ghost>
        {picture ? (
          <Ghost pending={isBusy} disabled={!isDrawn} onPress={confirm}>
            确认
          </Ghost>
        ) : (
          <Button
            aria-label="拍照"
            disabled={!isReady || isBusy}
            onPress={shoot}
            className="absolute left-1/2 -ml-8 size-16 rounded-full bg-white px-0 active:bg-white/80"
          >
            <LegacyIonicons name="md-camera" size={30} color="black" />
          </Button>
        )}
      </View>
    </>
  );
}

/** Takes one picture, with its children printed into it. */
export const MarkingCamera = (props: MarkingCameraProps) => (
  <SafeAreaView style={styles.screen}>
    <CameraPermissionGate onCancel={props.onCancel}>
      <Viewfinder {...props} />
    </CameraPermissionGate>
  </SafeAreaView>
);

MarkingCamera.Mark = Mark;

const styles = StyleSheet.create({
  screen: { flex: 1, backgroundColor: 'black' },
  view: { flex: 1, overflow: 'hidden' },
});
